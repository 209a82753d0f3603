namespace Kelmora.Store;

/// <summary>Raises the income of a base permanently, and shows by how much.</summary>
public sealed class Modification_LastingWages : Modification, IModifierWithAmount
{
    /// <summary>The number of bonus levels. Each adds a small share of the base's plain income.</summary>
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
