namespace Kelmora.Store;

/// <summary>A modification with an amount, which store cards show in place of "{{Amount}}".</summary>
public interface IModifierWithAmount
{
    double GetAmount();

    /// <summary>The amount when it is bought in this store.</summary>
    double GetAmount(StoreContext store) => GetAmount();
}
