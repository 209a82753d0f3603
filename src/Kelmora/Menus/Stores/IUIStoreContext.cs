using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The screen that holds the card of a store item.</summary>
public interface IUIStoreContext
{
    StoreContext? Store { get; }

    /// <summary>How many tiers of the item can be bought at present.</summary>
    int GetItemTierLimit(UIStoreItem item);

    /// <summary>The level that the seller needs for the next tier; 0 when the tier is for sale.</summary>
    int GetMissingLevel(UIStoreItem item) => 0;

    /// <summary>The icon over the card for a state; null for none.</summary>
    Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state);

    /// <summary>Changes the price and the texts of a tier for this screen.</summary>
    void ModifyTier(ref StoreItem.TierData tier);

    /// <summary>Called when the player clicks the card.</summary>
    void SelectItem(UIStoreItem item);
}
