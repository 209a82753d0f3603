using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Menus;

/// <summary>Everything of one kind, side by side, each to be put on and taken off.</summary>
public class UIPlayerCustomizerCategoryGrid : Component
{
    /// <summary>Finds the kind in the catalogue.</summary>
    public string CategoryName = "";

    public UIPlayerCustomizerCategoryGridItem? ItemTemplate;

    private UIItemBinding<CustomizableItem, UIPlayerCustomizerCategoryGridItem>? _items;

    protected override void OnCreate()
    {
        if (ItemTemplate is not null
            && Array.Find(GetAbove<UIPlayerCustomizer>()?.Collection?.Categories ?? [], category => category.Name == CategoryName) is { } found)
            (_items ??= new(ItemTemplate)).UpdateWithSource(found.Items);
    }
}
