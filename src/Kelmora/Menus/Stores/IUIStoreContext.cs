using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>What a card asks of the screen that it is on.</summary>
public interface IUIStoreContext
{
    StoreContext? Store { get; }

    /// <summary>How many tiers of it may be bought by now.</summary>
    int GetItemTierLimit(UIStoreItem item);

    /// <summary>The level that the seller needs for its next tier; 0 where that is for sale.</summary>
    int GetMissingLevel(UIStoreItem item) => 0;

    /// <summary>Lies over the card; none for most states.</summary>
    Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state);

    /// <summary>Changes what a tier costs and says here.</summary>
    void ModifyTier(ref StoreItem.TierData tier);

    /// <summary>The card was pressed.</summary>
    void SelectItem(UIStoreItem item);
}
