using Kelmora.Bases;
using Kelmora.Gui;

namespace Kelmora.Store;

/// <summary>Gives the player some minutes of income, premium money, and the turret that follows his best one.</summary>
public class Modification_StarterPack : Modification, IModificationWithDynamicText, IModificationWithMutator
{
    // A player without turrets gets one of the first types, up to this index.
    private const int LastFirstKind = 10;

    /// <summary>The income to pay. Despite the name, the amount is in minutes of income in this currency.</summary>
    public ResourceSet StandardIncomeSeconds;

    public ResourceSet PremiumIncome;

    public ResourceSet GetStandardIncome(World world) => StandardIncomeSeconds with
    {
        Amount = StandardIncomeSeconds.Amount * world.EstimateIncomePerMinute(StandardIncomeSeconds.Currency),
    };

    public ETurret? GetBonusTurretTemplate(World world)
    {
        ETurret? best = null;
        foreach (var segment in world.BaseSegmentSystem?.BaseSegments ?? [])
            foreach (var structure in segment.Structures)
                // Hostile turrets and mega turrets, which can't be fused, don't count as the player's best.
                if (structure is ETurret { IsHostile: false } turret and not ETurretMega && (best is null || turret.GlobalLevel > best.GlobalLevel))
                    best = turret;
        // If no active base accepts the next type yet, the player gets another turret of his best type.
        if (best is not null)
            return best.Type?.NextUpgrade is { } next && IsAtHome(next, world) ? next : best.Template as ETurret;
        if (world.Play?.TurretTypes is not { } types)
            return null;
        ETurret? first = null;
        for (var i = Math.Min(LastFirstKind, types.Count - 1); i >= 0; i--)
            if (types[i] is ETurret turret)
            {
                // A turret for a base that isn't active would activate that base, so one for an
                // active base is preferred.
                if (IsAtHome(turret, world))
                    return turret;
                first ??= turret;
            }
        return first;
    }

    private static bool IsAtHome(ETurret turret, World world)
    {
        foreach (var segment in world.BaseSegmentSystem?.ActiveSegments ?? [])
            if (segment.GetAcceptsTurret(turret))
                return true;
        return false;
    }

    public override bool Invoke(StoreContext context)
    {
        if (FindWorld(context) is not { Play: { } play } world)
            return false;
        var turret = GetBonusTurretTemplate(world);
        Pay(play, GetStandardIncome(world));
        Pay(play, PremiumIncome);
        if (turret is not null)
            world.ForceSpawnTurret(turret, forceSpawn: true, selectCrate: true);
        return true;
    }

    public void ApplyDynamicItems(StoreContext context, DynamicText text)
    {
        if (FindWorld(context) is not { } world)
            return;
        text.SetDynamic("StdIncome", GetStandardIncome(world));
        text.SetDynamic("PremIncome", PremiumIncome);
        text.SetDynamic("Turret", GetBonusTurretTemplate(world)?.Name ?? "");
    }

    public void MutateTier(StoreContext context, ref StoreItem.TierData tier)
    {
        if (FindWorld(context) is { } world && GetBonusTurretTemplate(world) is { } turret)
            tier.Icon = turret.Type?.Icon;
    }

    private static World? FindWorld(StoreContext context) => (context.GetBridge() as Play)?.World;

    private static void Pay(Play play, ResourceSet income)
    {
        if (income.IsNone)
            return;
        play.Deliver(income);
        play.DisplayDeliver(income, null, delay: 0);
    }
}
