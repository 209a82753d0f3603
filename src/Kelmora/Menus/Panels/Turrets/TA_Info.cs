/*
 * Passes a living turret to the selection without appending, and returns false for a missing or
 * dead one.
 */
using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>Opens the panel of a turret.</summary>
public sealed class TA_Info : TurretAction
{
    public override bool InvokeFor(ref ETurret? turret)
    {
        if (!turret.IsAlive())
            return false;
        turret.World?.Selection?.SelectEntity(turret, append: false);
        return true;
    }
}
