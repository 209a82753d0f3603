namespace Kelmora.Store;

/// <summary>Has an amount, which cards show in place of "{{Amount}}".</summary>
public interface IModifierWithAmount
{
    double GetAmount();

    /// <summary>For whoever buys it there.</summary>
    double GetAmount(StoreContext store) => GetAmount();
}
