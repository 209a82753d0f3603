using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Menus;

/// <summary>A grid with all items of one category, which can be put on and taken off.</summary>
public class UIPlayerCustomizerCategoryGrid : Component
{
    /// <summary>The name of the category in the catalogue.</summary>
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
