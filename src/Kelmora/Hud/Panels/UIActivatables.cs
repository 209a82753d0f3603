using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>What is to be found in the land, and how much of it the player has.</summary>
public sealed class UIActivatables : UIPlayComponent
{
    public UIActivatableItem? ItemPrefab;

    private UIItemBinding<ActivatableDisplayCollection, UIActivatableItem>? items;

    protected override void OnCreate()
    {
        if (ItemPrefab is not null)
            items = new(ItemPrefab);
    }

    protected override void OnFrame()
    {
        if (items is null)
            return;
        var count = 0;
        // In a base there is nothing to look for.
        var isExploring = PlayUI is not { ViewMode: UIPlay.ViewModes.Base };
        foreach (var collection in World?.DisplayCollections?.Collections ?? [])
            if (isExploring && collection.GetIsDisplaying())
                items.RequireItemAt(count++, collection);
        items.Clear(count);
    }
}
