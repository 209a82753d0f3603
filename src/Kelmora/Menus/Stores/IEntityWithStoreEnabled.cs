using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>An entity that limits how many tiers of an item it sells.</summary>
public interface IEntityWithStoreEnabled
{
    int StoreItemTiersEnabled(StoreContext context, StoreItem item);

    /// <summary>The level that is needed to sell a tier, counted from 1.</summary>
    int GetLevelForTier(int tier);
}
