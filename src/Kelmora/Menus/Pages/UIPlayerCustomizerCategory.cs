using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Menus;

/// <summary>Steps through the items of one category, of which the hero wears one or none.</summary>
public class UIPlayerCustomizerCategory : Component
{
    /// <summary>The texts "Name", "Selected" and "Display".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The name of the category in the catalogue.</summary>
    public string CategoryName = "";

    /// <summary>The row for the colour. Shown while a worn item uses that colour.</summary>
    public UIPlayerCustomizerColor? ColorCustomizer;

    public UIPlayerCustomizer? CustomizerUI { get; private set; }
    public CustomizableIds? Collection { get; private set; }
    public CustomizableCategory? Category { get; private set; }

    /// <summary>The index of the chosen item in its category; -1 for none.</summary>
    public int Index { get; private set; } = -1;

    public CustomizableItem? Item => Category is { } category && Index >= 0 && Index < category.Items.Length ? category.Items[Index] : null;

    public void PrevSelectedPart() => DeltaSelectedPart(-1);
    public void NextSelectedPart() => DeltaSelectedPart(1);

    /// <summary>Chooses the next or previous item. Wearing none is one of the choices.</summary>
    public void DeltaSelectedPart(int delta)
    {
        var count = Category?.Items.Length ?? 0;
        var index = Index + delta;
        SetSelectedPart(index < -1 ? index + count + 1 : index >= count ? index - count - 1 : index);
    }

    public void SetSelectedPart(int index)
    {
        CustomizerUI?.SetItemEnabled(Item, false);
        Index = index;
        CustomizerUI?.SetItemEnabled(Item, true);
        UpdateText();
    }

    /// <summary>Chooses the item that the hero wears.</summary>
    public void PullIndex()
    {
        Index = Category is null || CustomizerUI is null ? -1 : Array.FindLastIndex(Category.Items, CustomizerUI.GetItemEnabled);
        UpdateText();
    }

    public void UpdateText()
    {
        DynamicText.SetDynamic("Selected", Item?.Name ?? (Category is null ? null : CustomizerUI?.FindWorn(Category)) ?? "None");
        DynamicText.SetDynamic("Display", Item?.Name ?? Category?.Name ?? "");
        DynamicText.Push();
        ColorCustomizer?.SceneObject.Active = ColorCustomizer.GetIsActiveForAnyParts();
    }

    protected override void OnCreate() => CustomizerUI = GetAbove<UIPlayerCustomizer>();

    protected override void OnEnable()
    {
        if (CustomizerUI is null)
            return;
        Collection = CustomizerUI.Collection;
        Category = Array.Find(Collection?.Categories ?? [], category => category.Name == CategoryName);
        DynamicText.SetDynamic("Name", CategoryName);
        PullIndex();
        CustomizerUI.OnItemRegistered += Refresh;
    }

    protected override void OnDisable() => CustomizerUI?.OnItemRegistered -= Refresh;

    private void Refresh(CustomizableItem item, bool isOn)
    {
        // A grid may have put on another item of this category.
        if (Category is not null && Array.IndexOf(Category.Items, item) >= 0 && isOn != ReferenceEquals(item, Item))
            PullIndex();
        else
            UpdateText();
    }
}
