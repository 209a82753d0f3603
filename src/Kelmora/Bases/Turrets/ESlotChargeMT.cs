/*
 * Tells the mega turret whenever this slot's item changes, by withdrawing its charge and
 * registering it again.
 */
namespace Kelmora.Bases;

/// <summary>A slot whose building charges the mega turret.</summary>
public class ESlotChargeMT : ESlotBuilding
{
    public ETurretMega? MegaTurret;

    public override bool RegisterItem(MonoEntity item, bool enable)
    {
        // Must run before the base call, which can change HasBoundItem; a replaced item thus never
        // counts twice.
        if (HasBoundItem)
            MegaTurret?.RegisterCharge(this, false);
        var isChanged = base.RegisterItem(item, enable);
        if (HasBoundItem)
            MegaTurret?.RegisterCharge(this, true);
        return isChanged;
    }
}
