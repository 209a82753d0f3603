using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora;

public sealed partial class Play
{
    private const int PremiumAhead = 2;
    private const float PriceGrowth = 1.1f;

    /// <summary>How far a turret's level is beyond what the player has reached.</summary>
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

    /// <summary>Coins buy another one like it. The best kinds have no price in coins, ever.</summary>
    public bool GetIsForCoins(ETurret turret) => turret.Type is { Cost.IsNone: false } type && GetTurretUnlockState(type, turret.SelfLevel).PremiumDeep < 0;

    /// <summary>What another one costs in a base, in coins: a tenth more for each that was bought. None for what coins do not buy.</summary>
    public ResourceSet GetTurretCost(ETurret turret, BaseSegment? segment)
    {
        if (!GetIsForCoins(turret))
            return ResourceSet.None;
        var (cost, bought) = (turret.Type!.Cost, World?.ChallengeSystem?.GetTurretStats(turret.Type)?.BuyCount ?? 0);
        return GetTurretCost(cost with { Amount = Math.Truncate(cost.Amount * MathF.Pow(PriceGrowth, bought)) }, segment);
    }

    /// <summary>What is left of a price once the base and the game have taken off theirs.</summary>
    public ResourceSet GetTurretCost(ResourceSet price, BaseSegment? segment) => price.IsNone ? price : ResourceSet.Scale(
        price, (segment?.StoreContext?.State.TurretCostFactor ?? 1) * (Store_Play?.State.TurretCostFactor ?? 1), atLeastOne: true);

    /// <summary>Coins buy the turret once there has been one of this level.</summary>
    public static int GetLevelForCoins(ETurret turret) => turret.GlobalLevel + PremiumAhead + 1;

    /// <summary>On the scale that all turrets share; none for a kind that nobody knows.</summary>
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

    /// <summary>True when the player never had such a turret before.</summary>
    public bool NotifyTurretFused(ETurret? turret) =>
        turret?.Type is { } type && World?.ChallengeSystem?.NotifyTurretBuilt(type, turret.SelfLevel) == true;
}
