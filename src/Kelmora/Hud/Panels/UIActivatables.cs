using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>The list of things to find on the land, and how many of them the player has found.</summary>
public sealed class UIActivatables : UIPlayComponent
{
    public UIActivatableItem? ItemPrefab;

    private readonly List<ActivatableDisplayCollection> _unfinished = [];
    private UIItemBinding<ActivatableDisplayCollection, UIActivatableItem>? _items;

    protected override void OnCreate()
    {
        if (ItemPrefab is not null)
            _items = new(ItemPrefab);
    }

    protected override void OnFrame()
    {
        if (_items is null)
            return;
        var count = 0;
        // The list is empty in the view of a base.
        var isExploring = PlayUI is not { ViewMode: UIPlay.ViewModes.Base };
        foreach (var collection in World?.DisplayCollections?.Collections ?? [])
        {
            if (isExploring && collection.GetIsDisplaying())
                _items.RequireItemAt(count++, collection);
            TellOfLast(collection);
        }
        _items.Clear(count);
    }

    /// <summary>
    /// Shows a notice when all things of a collection are found, because its row disappears then. Not for collections that were
    /// complete when the game was loaded.
    /// </summary>
    private void TellOfLast(ActivatableDisplayCollection collection)
    {
        if (Play is not { HasGameStarted: true })
            _unfinished.Clear();
        else if (!collection.IsComplete)
        {
            if (!_unfinished.Contains(collection))
                _unfinished.Add(collection);
        }
        else if (_unfinished.Remove(collection))
        {
            AudioManager.Instance?.PlayResultSound(true);
            PlayUI?.ShowNotice($"{collection.Display.Name}: all {collection.Total} found", collection.Display.Use, collection.Display.Icon);
        }
    }
}
