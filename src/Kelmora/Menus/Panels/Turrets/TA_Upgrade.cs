using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Raises a turret for a price, as if it was fused with an equal one. The turret store uses the same prices.</summary>
public sealed class TA_Upgrade : TurretAction
{
    /// <summary>Half the price in gems of the best turret that is for sale; none when it isn't sold for gems.</summary>
    public ResourceSet PremiumCostBase;

    /// <summary>
    /// The price of a turret. It depends on how far the turret is below the best that the player ever had: the best is not for
    /// sale, the next costs gems, the one below an advert, and all others coins.
    /// </summary>
    /// <param name="segment">The base where the turret will stand; null for the turret's own.</param>
    public ResourceSet GetPurchaseCost(ETurret turret, BaseSegment? segment = null)
    {
        if (turret.Type is not { } type || (turret.Play ?? Game.Instance?.Play) is not { } play)
            return ResourceSet.None;
        return play.GetTurretUnlockState(type, turret.SelfLevel).PremiumDeep switch
        {
            // An older turret without a price in coins is sold for gems, so that it doesn't leave the store.
            < 0 when !type.Cost.IsNone => play.GetTurretCost(turret, segment ?? turret.Segment),
            0 => new(Currency.AdWatch, 1),
            <= 1 => play.GetTurretCost(PremiumCostBase * 2, segment ?? turret.Segment),
            _ => ResourceSet.None,
        };
    }

    /// <summary>The price of the next kind; none when no base takes that kind because the great lamp burns already.</summary>
    public ResourceSet GetUpgradeCost(ETurret turret) => turret.Type?.NextUpgrade is not { } next
        || turret.Segment?.GetMegaTurret() is { IsPowered: true } && TurretFuse.FindSegmentFor(next, turret.World) is null
        ? ResourceSet.None : GetPurchaseCost(turret);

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
        // When the turret can't be fused, the player is told why, and pays nothing.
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
