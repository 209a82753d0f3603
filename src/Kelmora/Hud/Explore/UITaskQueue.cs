using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>What the squad was told to do, each with a way to call it off.</summary>
public sealed class UITaskQueue : UIPlayComponent
{
    public UITaskQueueItem? ItemPrefab;
    public Sprite? Sprite_Build;
    public Sprite? Sprite_Move;
    public Sprite? Sprite_Attack;
    public Sprite? Sprite_Mission;

    // Steering by hand is no errand that could be called off.
    private static readonly Func<Task, bool> IsListed = static task => task is not TaskTwinStick;

    private readonly List<UITaskQueueItem> _items = [];

    public void CancelItem(UITaskQueueItem item) => Play?.Squad?.CallOff(item.Item);

    protected override void OnAfterFrame()
    {
        if (ItemPrefab is not null)
            // Who drives has a button to get out, and runs no errands until he does.
            UIListItems.RefreshList(_items, Play?.Squad is { Vehicle: null } squad ? squad.Tasks : null, ItemPrefab, IsListed);
    }
}
