namespace Kelmora.Rendering;

/// <summary>A category of items, of which a character usually wears one: hats, packs, weapons.</summary>
public sealed class CustomizableCategory
{
    public string Name = "";
    public CustomizableItem[] Items = [];
}
