/*
 * Puts Item into the chosen store when a soldier picks it up. PerformPickup starts the collecting,
 * hands the item over, and for a grenade sends its icon to the matching panel button.
 * NotifyActivatedChanged holds back the base reaction to a user's activation while PickTime is
 * set, so the two methods depend on that shared state.
 */
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>An item of a store that lies about and costs nothing.</summary>
public class EStoreItemPickup : ECollectablePickup
{
    public StoreItem? Item;

    /// <summary>The store that gets the item.</summary>
    public Play.StoreTypes Store = Play.StoreTypes.Play;

    /// <summary>Hides the pickup after it was taken and has shrunk away.</summary>
    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        // An activation that is not a user action passes this check even while PickTime is set.
        if (activated && isUserAction && PickTime.IsSet)
            return;
        StopCollecting();
        base.NotifyActivatedChanged(activated, isUserAction);
    }

    public void PerformPickup() => PerformPickup(World?.Soldier);

    public override void PerformPickup(MonoEntity? source)
    {
        // A repeated pickup does nothing. Without an item or a store the collecting never starts,
        // so the thing stays where it is.
        if (PickTime.IsSet || Item is not { } item || Play?.GetStore(Store) is not { } store)
            return;
        BeginCollecting();
        store.ForcePurchase(item);
        if (item is AbilityGrenade)
            FlyToHand(item);
    }

    /// <summary>Lets the item's icon fly to the button that throws it.</summary>
    private void FlyToHand(StoreItem item)
    {
        // The item is already in the store here, so a missing panel costs only the flight.
        if (World?.Effects?.ResourceZoomer is not { } zoomer || Game.Instance?.PlayUI?.ExplorePanel?.GetObjectNoLoad() is not { } panel)
            return;
        foreach (var hand in panel.QSPanels)
        {
            if (!hand.GetContainsItem(item))
                continue;
            var source = new ResourceZoomer.TransformOffset(Transform, 0, 0, 0);
            ResourceZoomer.MakeStaticUI(ref source);
            var burst = new ResourceZoomer.Instance(null)
            {
                Source = source,
                Destination = hand.Transform,
                Type = new()
                {
                    Sprite = item.GetTier(0).Icon,
                    SoundTickInitial = zoomer.DefaultType.SoundTickInitial,
                    SoundTickIn = zoomer.DefaultType.SoundTickIn,
                    SoundTickOut = zoomer.DefaultType.SoundTickOut,
                    SoundTickFinal = zoomer.DefaultType.SoundTickFinal,
                },
            };
            zoomer.AddInstance(ref burst);
            // One flight is enough, even if several buttons hold the item.
            return;
        }
    }
}
