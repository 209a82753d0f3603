namespace Kelmora.Rendering;

/// <summary>What a surface's pictures are made from.</summary>
public class TextureBundleGenerator : Asset;
