using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The list of the squad's orders, each with a button to cancel it.</summary>
public sealed class UITaskQueue : UIPlayComponent
{
    public UITaskQueueItem? ItemPrefab;
    public Sprite? Sprite_Build;
    public Sprite? Sprite_Move;
    public Sprite? Sprite_Attack;
    public Sprite? Sprite_Mission;

    // Steering by hand is no order that can be cancelled.
    private static readonly Func<Task, bool> IsListed = static task => task is not TaskTwinStick;

    private readonly List<UITaskQueueItem> _items = [];

    public void CancelItem(UITaskQueueItem item) => Play?.Squad?.CallOff(item.Item);

    protected override void OnAfterFrame()
    {
        if (ItemPrefab is not null)
            // A squad in a vehicle carries out no orders, and has a button to get out.
            UIListItems.RefreshList(_items, Play?.Squad is { Vehicle: null } squad ? squad.Tasks : null, ItemPrefab, IsListed);
    }
}
