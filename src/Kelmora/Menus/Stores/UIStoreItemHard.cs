using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>
/// A card with a fixed place on its page, for one tier of one item. Items of other cards may have to be bought first.
/// </summary>
public class UIStoreItemHard : UIStoreItem
{
    public HardItem hardItem = new();

    /// <param name="Level">The tier of the card; -1 for the next one.</param>
    /// <param name="RequireAllPrereqs">True when all prerequisites have to be bought; false when one is enough.</param>
    public record struct HardItem(int Level, StoreItem? Item = null, UIStoreItem[]? Prerequisites = null, bool RequireAllPrereqs = false)
    {
        public HardItem() : this(-1)
        {
        }
    }

    public override ItemStateData GetState()
    {
        if (Item is not { Store: { } store, Item: { } item })
            return default;
        var next = store.GetNextTier(item);
        var tier = hardItem.Level == -1 ? next : hardItem.Level;
        if (!GetIsPrepared())
            next = -1;
        var state = tier > next ? StoreItemStates.Locked : tier < next ? StoreItemStates.Purchased | StoreItemStates.Maxed : StoreItemStates.Available;
        if (Play?.CanAfford(item.GetTier(tier).Cost) == true)
            state |= StoreItemStates.Affordable;
        return new(tier, tier, 0, state);
    }

    protected override void OnFirstFrame()
    {
        if (hardItem.Item is { } item)
            Initialise(new(StoreUI?.Store, item));
    }

    private bool GetIsPrepared()
    {
        if (hardItem.Prerequisites is not { Length: > 0 } cards)
            return true;
        var bought = 0;
        foreach (var card in cards)
            bought += card.GetState().IsPurchased ? 1 : 0;
        return bought >= (hardItem.RequireAllPrereqs ? cards.Length : 1);
    }
}
