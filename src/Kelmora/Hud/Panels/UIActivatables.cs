using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>What is to be found in the land, and how much of it the player has.</summary>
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
        // In a base there is nothing to look for.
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
    /// Tells that all of a collection is found: its row goes then, and that is no end for a long search. What was complete in a save is old news.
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
