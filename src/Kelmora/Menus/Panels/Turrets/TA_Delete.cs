using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>Takes a turret away, for nothing.</summary>
public sealed class TA_Delete : TurretAction
{
    public override bool InvokeFor(ref ETurret? turret)
    {
        if (!turret.IsAlive())
            return false;
        turret.DestroySelf();
        return true;
    }
}
