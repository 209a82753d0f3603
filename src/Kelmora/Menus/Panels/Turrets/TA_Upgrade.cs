using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Raises a turret for money, as if it was fused with an equal one. Its prices are those of the turret store, too.</summary>
public sealed class TA_Upgrade : TurretAction
{
    /// <summary>What a turret costs that is as good as the best, halved; none keeps those from sale.</summary>
    public ResourceSet PremiumCostBase;

    /// <summary>
    /// By how far it is behind the best turret that the player ever had: nothing buys that one, gems the next, an advert the one before,
    /// coins all older ones.
    /// </summary>
    /// <param name="segment">Where it is to stand; none for its own.</param>
    public ResourceSet GetPurchaseCost(ETurret turret, BaseSegment? segment = null)
    {
        if (turret.Type is not { } type || (turret.Play ?? Game.Instance?.Play) is not { } play)
            return ResourceSet.None;
        return play.GetTurretUnlockState(type, turret.SelfLevel).PremiumDeep switch
        {
            // What was for sale once does not leave the store for want of a price in coins.
            < 0 when !type.Cost.IsNone => play.GetTurretCost(turret, segment ?? turret.Segment),
            0 => new(Currency.AdWatch, 1),
            <= 1 => play.GetTurretCost(PremiumCostBase * 2, segment ?? turret.Segment),
            _ => ResourceSet.None,
        };
    }

    public ResourceSet GetUpgradeCost(ETurret turret) => turret.Type?.NextUpgrade is null ? ResourceSet.None : GetPurchaseCost(turret);

    public override void UpdateState(UISegTurretsButton button, object? target)
    {
        var price = target is ETurret turret && turret.IsAlive() ? GetUpgradeCost(turret) : ResourceSet.None;
        button.SceneObject.Active = !price.IsNone;
        if (price.IsNone)
            return;
        button.DynamicText.SetDynamic("UCost", price.IsAdvert ? AdvertOffers.Label : price.ToString());
        button.DynamicText.Push();
    }

    public override bool InvokeFor(ref ETurret? turret)
    {
        if (!turret.IsAlive() || GetUpgradeCost(turret) is not { IsNone: false } price || turret.Play is not { } play)
            return false;
        // Without a way to fuse it, the fuser only says why, and nothing is paid.
        var canFuse = play.TurretFuse?.ComputeLevelContract(turret, isQuestion: true).IsValid == true;
        if (canFuse && price.IsAdvert)
        {
            FuseAfterAdvert(turret, play).Forget();
            return true;
        }
        if (canFuse && !play.Consume(price))
        {
            Game.Instance?.PlayUI?.ShowInsufficientCost(turret, price);
            return false;
        }
        turret = play.FuseTurrets(turret, null);
        return canFuse;
    }

    private static async ValueTask FuseAfterAdvert(ETurret turret, Play play)
    {
        if (await AdvertOffers.Watch() && turret.IsAlive())
            play.FuseTurrets(turret, null);
    }
}
