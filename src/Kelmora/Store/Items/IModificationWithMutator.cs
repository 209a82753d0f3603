namespace Kelmora.Store;

/// <summary>Adjusts a tier before a store card shows it.</summary>
public interface IModificationWithMutator
{
    void MutateTier(StoreContext context, ref StoreItem.TierData tier);
}
