using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>
/// Keeps a steady stream of attackers coming at a base. They arrive at its gates one after the other, however far they
/// walk, and the faster the more damage its turrets do.
/// </summary>
public sealed partial class ZC_BaseDirector : Component
{
    private const float SoonestArrival = 3;
    private const float ShortestOutlook = 10;
    private const int MostSchedulesAFrame = 10;
    private const float TerminationSeconds = 1;

    // The limit at a base without defence, where attackers are not killed.
    private const int MostAttackers = 600;

    public BaseSegment? Segment;

    /// <summary>The most seconds from one attacker to the next; 0 for no limit, so that only turrets draw attackers.</summary>
    public float MaxInterval;

    /// <summary>True when new attackers come out of the ground.</summary>
    public bool EnableEmerge = true;

    private readonly List<RegisteredZombie> _zombies = [];
    private int _disableRef;
    private TimedEvent<bool> _isDisabled;

    /// <summary>Whether a caller has stopped the stream, and since when.</summary>
    public TimedEvent<bool> IsDisabled => _isDisabled;

    /// <summary>Scheduled and living attackers.</summary>
    public IReadOnlyList<RegisteredZombie> Zombies => _zombies;

    private World? World => Segment?.World;
    private ZSystem? Registry => World?.ZombieSystem;
    private ZDirectorSystem? Director => World?.ZombieDirectorSystem;

    public static int GetLevel(BaseSegment.Modes mode, int level) => ZC_Spawner_Base.GetLevel(mode, level);

    /// <summary>Stops the stream of attackers; it runs again when every caller that stopped it has allowed it. Counted.</summary>
    public void RegisterDisable(bool disable)
    {
        _disableRef += disable ? 1 : -1;
        if (_isDisabled != _disableRef > 0)
            _isDisabled.Set(_disableRef > 0);
    }

    protected override void OnDisable()
    {
        _zombies.Clear();
        _turrets.Clear();
        _paths = null;
    }

    protected override void OnFrame()
    {
        if (Registry is not { } registry || Director?.PathBehaviour is not { NativeSpline.IsCreated: true } || !World!.IsInitialised)
            return;
        if (_isDisabled)
        {
            Terminate(registry);
            return;
        }
        _paths ??= FindRoutes();
        if (_paths.Length == 0)
            return;
        UpdateRegisteredTurrets();
        var now = Clock.Time;
        Schedule(now);
        Realise(registry, now);
    }

    /// <summary>Seconds from one attacker to the next.</summary>
    internal float GetInterval()
    {
        var interval = _totalDPM > 0 && BaseSegment.GetIsPowered(Segment!.Mode)
            ? 4 / ((_totalDPM / 60 - 1) * 0.8f + 1)
            : float.MaxValue;
        return MaxInterval > 0 ? MathF.Min(interval, MaxInterval) : interval;
    }

    private void Schedule(float now)
    {
        var interval = GetInterval();
        if (interval == float.MaxValue)
            return;
        var outlook = now + MathF.Max(ShortestOutlook, _paths![^1].TotalDuration) + Clock.FrameTime + 0.1f;
        for (var i = 0; i < MostSchedulesAFrame && _zombies.Count < MostAttackers; i++)
        {
            var next = _zombies.Count > 0 ? _zombies[^1].ArrivalTime + interval : interval;
            var arrival = MathF.Max(now + SoonestArrival, next);
            if (arrival > outlook)
                return;
            if (i == 0)
                UpdatePathSkips();
            AttemptSpawnWithArrival(arrival, now);
        }
    }

    /// <summary>
    /// Plans an attacker that arrives at a time: on any route that can be walked until then, or else on the quickest one.
    /// </summary>
    private void AttemptSpawnWithArrival(float arrival, float now)
    {
        var quickest = 0;
        var candidates = 0;
        var chosen = -1;
        for (var i = 0; i < _paths!.Length; i++)
        {
            if (_paths[i].TimeToWalk < _paths[quickest].TimeToWalk)
                quickest = i;
            if (arrival - now >= _paths[i].TimeToWalk && Chance.Range(0, ++candidates) == 0)
                chosen = i;
        }
        var route = chosen >= 0 ? chosen : quickest;
        _zombies.Add(new RegisteredZombie(ZSystem.InvalidZombieId, route, arrival - _paths[route].TotalDuration, arrival));
    }

    private void Realise(ZSystem registry, float now)
    {
        var hasSkips = false;
        for (var i = 0; i < _zombies.Count; i++)
        {
            var zombie = _zombies[i];
            if (zombie.ZombieId == ZSystem.InvalidZombieId)
            {
                if (now < zombie.SpawnTime)
                    continue;
                if (!hasSkips)
                    UpdatePathSkips();
                hasSkips = true;
                _zombies[i] = zombie = RealizeZombieSpawn(registry, zombie, now);
            }
            if (registry.IsDead(zombie.ZombieId))
                _zombies.RemoveAt(i--);
        }
    }

    private RegisteredZombie RealizeZombieSpawn(ZSystem registry, RegisteredZombie zombie, float now)
    {
        ref readonly var route = ref _paths![zombie.SpawnConfigId];
        // The attacker appears where it would be by now, but never in the player's sight.
        var skipped = MathF.Max(MathF.Min(route.LengthSkip, route.Length - (zombie.ArrivalTime - now) * route.Speed), 0);
        var place = Roads.GetTransform(Walk(route, skipped));
        var index = Director!.SpawnNightwalkerAt((Quaternion.Identity, place.Position), 0, EnableEmerge);
        return zombie with
        {
            ZombieId = index < 0 ? ZSystem.InvalidZombieId : registry.PackZombieId(index),
            ArrivalTime = now + (route.Length - skipped) / route.Speed,
        };
    }

    /// <summary>Ends the stream: within a second all attackers are removed, and living ones go into the ground.</summary>
    private void Terminate(ZSystem registry)
    {
        var share = Easing.StatefulLinear(_isDisabled.TimeSinceEvent, Clock.FrameTime, TerminationSeconds);
        for (var count = (int)(Chance.Float() + share * _zombies.Count); count > 0 && _zombies.Count > 0; count--)
        {
            var i = Chance.Range(0, _zombies.Count);
            var index = registry.Resolve(_zombies[i].ZombieId);
            if (index >= 0 && (registry.IsDead(index) || registry.Zombies[index].HasFlag(ZombieFlags.Uninterruptable)))
                continue;
            _zombies.RemoveAt(i);
            if (index < 0)
                continue;
            if (Director?.PathBehaviour?.BehaviourTermination is { } termination)
                registry.SetBehaviour(index, termination.BehaviourId);
            else
                registry.RemoveZombie(index);
        }
    }
}
