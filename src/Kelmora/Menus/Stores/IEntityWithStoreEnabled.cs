using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Sells only so many tiers of an item.</summary>
public interface IEntityWithStoreEnabled
{
    int StoreItemTiersEnabled(StoreContext context, StoreItem item);

    /// <summary>The level that sells a tier, as the player counts.</summary>
    int GetLevelForTier(int tier);
}
