namespace Kelmora.Store;

/// <summary>Raises the wages of a base for good, and says what that comes to.</summary>
public sealed class Modification_LastingWages : Modification, IModifierWithAmount
{
    /// <summary>Each is a small share of the plain wages.</summary>
    public int Levels = 1;

    public double GetAmount() => 0;
    public double GetAmount(StoreContext store) => store is StoreContext_BaseSegment own ? own.EstimateLastingWages(Levels) : 0;

    public override bool Invoke(StoreContext context)
    {
        if (context is not StoreContext_BaseSegment store)
            return false;
        store.BaseUpgrades.IncomeBonusLevel += Levels;
        return base.Invoke(context);
    }
}
