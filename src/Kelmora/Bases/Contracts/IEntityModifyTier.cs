using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>An entity that changes the texts and prices of the store tiers that are bought at it.</summary>
public interface IEntityModifyTier
{
    void ModifyTier(ref StoreItem.TierData tier);
}
