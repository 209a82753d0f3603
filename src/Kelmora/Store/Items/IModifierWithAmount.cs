namespace Kelmora.Store;

/// <summary>Has an amount, which cards show in place of "{{Amount}}".</summary>
public interface IModifierWithAmount
{
    double GetAmount();
}
