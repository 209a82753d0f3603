namespace Kelmora.Rendering;

/// <summary>What a surface's pictures are made from.</summary>
[StandIn]
public class TextureBundleGenerator : Asset;
