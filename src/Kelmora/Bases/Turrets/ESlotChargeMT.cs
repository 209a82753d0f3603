namespace Kelmora.Bases;

/// <summary>What it holds charges the mega turret.</summary>
public class ESlotChargeMT : ESlotBuilding
{
    public ETurretMega? MegaTurret;

    public override bool RegisterItem(MonoEntity item, bool enable)
    {
        if (HasBoundItem)
            MegaTurret?.RegisterCharge(this, false);
        var isChanged = base.RegisterItem(item, enable);
        if (HasBoundItem)
            MegaTurret?.RegisterCharge(this, true);
        return isChanged;
    }
}
