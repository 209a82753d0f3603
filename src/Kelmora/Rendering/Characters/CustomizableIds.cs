namespace Kelmora.Rendering;

/// <summary>The catalogue of everything that characters can wear.</summary>
[StandIn]
public class CustomizableIds : Asset;
