using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora;

public sealed partial class Play
{
    private const int PremiumAhead = 2;
    private const float PriceGrowth = 1.1f;

    /// <summary>
    /// How many levels a turret is above what the player has reached: to be shown, and to be
    /// bought. 0 or less is enough.
    /// </summary>
    public readonly record struct TurretUnlockState(int UnlockDeep, int PremiumDeep)
    {
        public bool IsRevealed => UnlockDeep <= 0;
        public bool IsPurchasable => PremiumDeep <= 0;
    }

    public TurretUnlockState GetTurretUnlockState(TurretType type, int selfLevel)
    {
        var deep = selfLevel + type.BaseLevel - (World?.ChallengeSystem?.Statistics.MaxTurretGlobalLevel ?? 0);
        return new TurretUnlockState(deep, deep + PremiumAhead);
    }

    /// <summary>
    /// True when another turret of this type and level can be bought with coins. The best types never can.
    /// </summary>
    public bool GetIsForCoins(ETurret turret) => turret.Type is { Cost.IsNone: false } type && GetTurretUnlockState(type, turret.SelfLevel).PremiumDeep < 0;

    /// <summary>
    /// The price in coins for another such turret in a base. It rises by a tenth with each one bought. None when the
    /// turret can't be bought with coins.
    /// </summary>
    public ResourceSet GetTurretCost(ETurret turret, BaseSegment? segment)
    {
        if (!GetIsForCoins(turret))
            return ResourceSet.None;
        var (cost, bought) = (turret.Type!.Cost, World?.ChallengeSystem?.GetTurretStats(turret.Type)?.BuyCount ?? 0);
        return GetTurretCost(cost with { Amount = Math.Truncate(cost.Amount * MathF.Pow(PriceGrowth, bought)) }, segment);
    }

    /// <summary>The price that remains after the discounts of the base and of the game.</summary>
    public ResourceSet GetTurretCost(ResourceSet price, BaseSegment? segment) => price.IsNone ? price : ResourceSet.Scale(
        price, (segment?.StoreContext?.State.TurretCostFactor ?? 1) * (Store_Play?.State.TurretCostFactor ?? 1), atLeastOne: true);

    /// <summary>The turret level that the player must have reached to buy this turret with coins.</summary>
    public static int GetLevelForCoins(ETurret turret) => turret.GlobalLevel + PremiumAhead + 1;

    /// <summary>The global level of the turret type with this name; null when there is none.</summary>
    public int? FindTurretLevel(string name) => (TurretTypes?.Source?.FindByName(name) as ETurret)?.GlobalLevel;

    public ETurret? FuseTurrets(ETurret source, ETurret? other)
    {
        var fused = TurretFuse?.FuseTurrets(source, other);
        NotifyTurretCreated(fused);
        return fused;
    }

    public void NotifyTurretCreated(ETurret? turret)
    {
        DialogueManager?.NotifyTurretFused(turret);
        World?.MissionSystemV2?.NotifyTurretFused(turret);
        if (turret?.Segment is { } segment)
            segment.Statistics.TurretFuseCount++;
    }

    /// <summary>Counts a turret that was fused. Returns true when the player never had such a turret before.</summary>
    public bool NotifyTurretFused(ETurret? turret) =>
        turret?.Type is { } type && World?.ChallengeSystem?.NotifyTurretBuilt(type, turret.SelfLevel) == true;
}
