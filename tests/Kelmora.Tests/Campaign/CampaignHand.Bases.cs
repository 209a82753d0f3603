using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Tests.Campaign;

// The player's work in a base every minute: open crates, fuse turrets, make room, and call the next wave.
internal sealed partial class CampaignHand
{
    private const float LongestBattle = 150;

    private readonly Dictionary<BaseSegment, double> _lostWith = [];
    private BattleSystem.Instance? _battle;
    private double _fused;

    /// <summary>The damage in a second of all turrets that work.</summary>
    public static double GetStrength(BaseSegment segment) =>
        segment.Structures.OfType<ETurret>().Where(turret => turret.IsPowered).Sum(turret => GetStrength(turret.GlobalLevel));

    private static double GetStrength(int level) => Math.Pow(1.8, level);

    private bool Tidy(BaseSegment segment)
    {
        foreach (var crate in segment.Structures.OfType<ECrate>().ToArray())
            if (crate.CanBeOpened())
            {
                crate.ForceOpen();
                return true;
            }
        var turrets = segment.Structures.OfType<ETurret>().Where(turret => turret is not ETurretMega).OrderBy(turret => turret.GlobalLevel).ToArray();
        foreach (var turret in turrets)
            if (Array.Find(turrets, turret.CanFuseWith) is { } twin && IsWorthFusing(segment, turret, turrets)
                && (!habits.IsPoor || Now - _fused > Habits.SeldomFuses))
            {
                _fused = Now;
                return turret.AttemptInteractWith(twin);
            }
        return false;
    }

    /// <summary>False when the fused turret would leave the base for another one, and be missing in its next wave.</summary>
    private static bool IsWorthFusing(BaseSegment segment, ETurret turret, ETurret[] turrets)
    {
        var contract = Owner.TurretFuse!.ComputeLevelContract(turret);
        if (contract.Mode is TurretFuse.TurretLevelMeta.Modes.Self or TurretFuse.TurretLevelMeta.Modes.Mutate or TurretFuse.TurretLevelMeta.Modes.Mega)
            return true;
        if (contract.Mode == TurretFuse.TurretLevelMeta.Modes.None)
            return false;
        return GetWavesLeft(segment) == 0 || turrets.Count(other => other.GlobalLevel >= turret.GlobalLevel) > 3;
    }

    private static int GetWavesLeft(BaseSegment segment) => Math.Max(0, (segment.BattleConfiguration?.Waves.Length ?? 0) - segment.Level);

    private bool PowerUp(BaseSegment segment)
    {
        var battles = World.BattleSystem!;
        if (_battle is { } running)
        {
            if (!BattleSystem.IsResult(running.Result))
            {
                if (running.TimeSinceResult > LongestBattle && diary.First($"{running.Segment!.Configuration.Name} wave {running.Level + 1} does not end"))
                    diary.Note(DescribeRest(running));
                return false;
            }
            var fought = running.Segment!;
            var isWon = running.Result == BattleSystem.Results.Success;
            diary.Note($"{fought.Configuration.Name} wave {running.Level + 1} {(isWon ? "held" : "LOST")} with {Describe(fought)}");
            if (!isWon)
                _lostWith[fought] = GetStrength(fought);
            _battle = null;
        }
        if (!segment.GetIsReadyForBattle(filterSelected: false) || !habits.IsHasty && !IsPrepared(segment))
            return false;
        battles.BeginBattle(segment, segment.Level);
        _battle = battles.GetBattleInstance(segment);
        diary.Note($"{segment.Configuration.Name} wave {segment.Level + 1} called with {Describe(segment)}");
        return true;
    }

    /// <summary>
    /// True when the base's turrets seem strong enough for the next wave: stronger than those that lost it, or than the one turret
    /// that the wave requires. The first wave of a base, and any wave with the great lamp lit, is called at once.
    /// </summary>
    private bool IsPrepared(BaseSegment segment)
    {
        if (_lostWith.TryGetValue(segment, out var lost))
            return GetStrength(segment) > lost * 1.3;
        return segment.Level == 0 || segment.GetMegaTurret() is { IsPowered: true }
            || segment.BattleConfiguration!.GetWaveConfig(segment.Level) is { } wave && GetStrength(segment) >= 1.5 * GetStrength(wave.RequiredTurretLevel);
    }

    public static string DescribeRest(BattleSystem.Instance battle)
    {
        var left = new List<int>();
        foreach (var spawner in battle.ZombieSpawnerIds)
            if (spawner >= 0)
                World.ZombieSpawnSystem!.GetSpawnedZombies(spawner, left);
        return string.Join(", ", left.Where(index => !World.ZombieSystem!.IsDead(index)).Take(5)
            .Select(index => World.ZombieSystem!.Zombies[index]).Select(zombie => $"{zombie.Position:0} does {zombie.BehaviourId} aims {zombie.TargetId}"));
    }

    private static string Describe(BaseSegment segment) =>
        string.Join(" ", segment.Structures.OfType<ETurret>().Where(turret => turret.IsPowered).Select(turret => turret.GlobalLevel + 1).OrderDescending());
}
