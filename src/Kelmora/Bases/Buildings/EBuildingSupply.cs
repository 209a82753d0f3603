using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building that raises the limit of supply while it has power.</summary>
public sealed class EBuildingSupply : EBuilding
{
    public ResourceSet Amount;

    public override void UpdateBuildingState()
    {
        var wasPowered = IsPowered;
        base.UpdateBuildingState();
        if (IsPowered != wasPowered && Play?.GetResource(Amount.Currency) is ResourceItemCapped supply)
            supply.RegisterCapacity(Amount.Amount, IsPowered);
    }
}
