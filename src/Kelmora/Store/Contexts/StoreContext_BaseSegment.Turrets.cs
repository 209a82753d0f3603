using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Store;

// Turrets that the store gives to the base, and turrets that are fused automatically.
public sealed partial class StoreContext_BaseSegment
{
    // Seconds between two searches for turrets to fuse, because a search takes time.
    private const float SearchInterval = 0.25f;

    private readonly List<ETurret> _candidates = [];
    private TimedEvent _lastAutoFuse;
    private TimedEvent _lastSearch;

    /// <summary>
    /// The turret type nearest to this level that the base accepts. Negative levels count down from one above the
    /// highest level ever reached.
    /// </summary>
    public ETurret? GetTurretSpawn(int level)
    {
        if (Segment?.World is not { Play.TurretTypes: { } types } world)
            return null;
        if (level < 0)
            level += (world.ChallengeSystem?.Statistics.MaxTurretGlobalLevel ?? 0) + 1;
        ETurret? best = null;
        foreach (var building in types)
            if (building is ETurret turret && Segment.GetAcceptsTurret(turret)
                && (best is null || Math.Abs(turret.GlobalLevel - level) < Math.Abs(best.GlobalLevel - level)))
                best = turret;
        return best;
    }

    /// <summary>
    /// The best pair of turrets to fuse: near to each other, and of a low level. Both must have had power for
    /// <paramref name="spawnDelay"/> seconds. Turrets that the player is dragging are left out.
    /// </summary>
    public (ETurret A, ETurret B)? FindBestFusePair(float spawnDelay)
    {
        _candidates.Clear();
        if (Segment is null)
            return null;
        foreach (var building in Segment.Structures)
            if (building is ETurret { IsPowered: true, BeingDragged.IsSet: false } turret && turret.IsDraggable(null, null)
                && turret.TimeSincePowered >= spawnDelay)
            {
                var at = _candidates.Count;
                while (at > 0 && _candidates[at - 1].GlobalLevel > turret.GlobalLevel)
                    at--;
                _candidates.Insert(at, turret);
            }
        (ETurret, ETurret)? best = null;
        var bestScore = float.MaxValue;
        for (var i = 0; i < _candidates.Count; i++)
            for (var j = i; j < _candidates.Count; j++)
            {
                var (a, b) = (_candidates[i], _candidates[j]);
                if (!a.CanFuseWith(b) || Segment.World?.Play?.TurretFuse?.ComputeLevelContract(a, isQuestion: true) is { } contract
                    // Some fusions send the turret to another base, or activate that base. Only
                    // the player may start them.
                    && (!contract.IsValid || contract.Mode == TurretFuse.TurretLevelMeta.Modes.MutateExternal))
                    continue;
                var score = Vector3.DistanceSquared(a.Position, b.Position) + a.GlobalLevel + b.GlobalLevel;
                if (score < bestScore)
                    (best, bestScore) = ((a, b), score);
            }
        _candidates.Clear();
        return best;
    }

    private void SpawnTurret(int level)
    {
        if (GetTurretSpawn(level) is { } turret)
            Segment!.World!.ForceSpawnTurret(turret, forceSpawn: true, selectCrate: true);
    }

    private void AutoFuse()
    {
        if (state.AutoFuseRate <= 0)
            return;
        var interval = 1 / state.AutoFuseRate;
        if (_lastAutoFuse.TimeSinceEvent < interval || _lastSearch.TimeSinceEvent < SearchInterval)
            return;
        _lastSearch.Set();
        if (FindBestFusePair(0.5f * interval + 0.5f) is not { } pair)
            return;
        Segment!.World!.Play!.FuseTurrets(pair.A, pair.B);
        _lastAutoFuse.Set();
    }
}
