namespace Kelmora.Store;

/// <summary>A modification that changes how its tier is shown on a store card.</summary>
public interface IModificationWithMutator
{
    void MutateTier(StoreContext context, ref StoreItem.TierData tier);
}
