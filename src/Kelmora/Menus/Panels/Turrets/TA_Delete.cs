using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>
/// Deletes a turret. Asks first when the player can't buy another one, or when that costs more than his income of a minute.
/// </summary>
public sealed class TA_Delete : TurretAction
{
    public override bool InvokeFor(ref ETurret? turret)
    {
        if (!turret.IsAlive())
            return false;
        var another = turret.Play?.GetTurretCost(turret, turret.Segment) ?? ResourceSet.None;
        if (another.IsNone || another.Amount > turret.Play!.GetIncomePerMinute().Amount)
            Ask(turret, another).Forget();
        else
            Effects.Break(turret);
        return true;
    }

    private static async ValueTask Ask(ETurret turret, ResourceSet another)
    {
        if (Game.Instance?.PlayUI is { DLG_ConfirmRef: { } reference } && await reference is { } box
            && await box.Begin("Delete",
                $"Take this {turret.Name} down? {(another.IsNone ? "Coins do not buy another one." : $"Another one costs {another}.")}", "Delete",
                isLoss: true) && turret.IsAlive())
            Effects.Break(turret);
    }
}
