using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Changes what a store shows and asks for a tier that is bought here.</summary>
public interface IEntityModifyTier
{
    void ModifyTier(ref StoreItem.TierData tier);
}
