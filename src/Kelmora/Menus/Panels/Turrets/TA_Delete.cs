using System.Threading.Tasks;
using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>Takes a turret away, for nothing. What no coins would bring back is asked about first.</summary>
public sealed class TA_Delete : TurretAction
{
    public override bool InvokeFor(ref ETurret? turret)
    {
        if (!turret.IsAlive())
            return false;
        if (turret.Play?.GetIsForCoins(turret) == false)
            Ask(turret).Forget();
        else
            turret.DestroySelf();
        return true;
    }

    private static async ValueTask Ask(ETurret turret)
    {
        if (Game.Instance?.PlayUI is { DLG_ConfirmRef: { } reference } && await reference is { } box
            && await box.Begin("Delete", $"Take this {turret.Name} down? Coins do not buy another one.", "Delete", isLoss: true) && turret.IsAlive())
            turret.DestroySelf();
    }
}
