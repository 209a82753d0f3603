using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Missions;

/// <summary>
/// Runs the wave battles, one for a base at a time. A wave rises surge after surge and goes for the beacon; it is won when none of its
/// sleepers is left, and lost when the beacon is worn down.
/// </summary>
public partial class BattleSystem : SystemBase
{
    private const float VictoryDelay = 2;
    private const float ReminderInterval = 5;

    /// <summary>How the sleepers come out of the ground.</summary>
    public ZombieBehaviourSystem? EmergeBehaviour;

    /// <summary>What the sleepers do that are left when a battle is over; null lets them sit down.</summary>
    public ZombieBehaviourSystem? FinalBehaviour;

    public ZombieBehaviourSystem? InitialBehaviour;

    /// <summary>The kinds of sleeper for waves that name none.</summary>
    public ZombieTemplateCollection? ZombieTemplates;

    public LightSnapshot? DefaultBattleLighting;
    public ImpactEffect? ActivatorDestroyed;

    /// <summary>How important it is to show that a battle is won.</summary>
    public BusyReference? ActivatorCompleteAnimBusy;

    private readonly List<Instance> _instances = [];

    public event Action<Instance>? OnBattleBegin;
    public event Action<Instance>? OnBattleComplete;

    public static bool IsActive(Results state) => state is Results.Starting or Results.InProgress or Results.Completed;
    public static bool IsResult(Results state) => state is Results.Success or Results.Failure;

    public virtual int CountBattlesWithNoResult()
    {
        var count = 0;
        foreach (var battle in _instances)
            if (IsActive(battle.Result))
                count++;
        return count;
    }

    /// <summary>The battle that was called last; null in peace.</summary>
    public Instance? FindBattleWithNoResult()
    {
        for (var i = _instances.Count - 1; i >= 0; i--)
            if (IsActive(_instances[i].Result))
                return _instances[i];
        return null;
    }

    public virtual Instance? GetBattleInstance(BaseSegment? segment)
    {
        for (var i = _instances.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_instances[i].Segment, segment))
                return _instances[i];
        return null;
    }

    public Results GetBattleResult(BaseSegment? segment) => GetBattleInstance(segment)?.Result ?? Results.None;

    /// <summary>The index of the next wave.</summary>
    public virtual int GetUnlockedLevel(BaseSegment segment) => segment.Level;

    /// <summary>How many sleepers of a wave are up, or have yet to rise.</summary>
    public int GetZombieCount(Instance? battle)
    {
        if (battle is null)
            return 0;
        var count = CountRisen(battle);
        for (var i = battle.Risen; i < battle.ZombieSpawnerIds.Length; i++)
            if (battle.ZombieSpawnerIds[i] >= 0)
                count += battle.Surges[i].Count;
        return count;
    }

    /// <summary>Appends the ids of the sleepers of a battle that have risen.</summary>
    public void GetZombies(Instance battle, List<uint> ids)
    {
        for (var i = 0; i < battle.Risen; i++)
            if (battle.ZombieSpawnerIds[i] >= 0)
                World?.ZombieSpawnSystem?.GetSpawnedZombies(battle.ZombieSpawnerIds[i], ids);
    }

    /// <summary>Calls a wave. Does nothing while the base fights another one.</summary>
    public void BeginBattle(BaseSegment segment, int level)
    {
        var last = GetBattleInstance(segment);
        if (last is not null && IsActive(last.Result))
            return;
        if (last is not null)
            _instances.Remove(last);
        var battle = new Instance(segment, level);
        _instances.Add(battle);
        SetInstanceState(battle, Results.Starting);
        World?.Play?.DialogueManager?.NotifyBaseWaveBegin(segment, level);
    }

    protected override void OnFrame()
    {
        // A listener that is told of a result may call the next wave at once, which changes the list.
        for (var i = 0; i < _instances.Count; i++)
        {
            var battle = _instances[i];
            try { Update(battle); }
            catch (Exception error) { Log.Exception(error, this); }
        }
    }

    protected override void OnDispose() => EndCelebration();

    private void Update(Instance battle)
    {
        if (battle.Result == Results.InProgress)
            RaiseZombies(battle);
        switch (battle.Result)
        {
            case Results.Starting when World?.Play is { Configuration.DisableBeaconSpawns: false }:
                StartInstance(battle);
                break;
            case Results.InProgress when !battle.Boss.IsAlive() && GetZombieCount(battle) == 0:
                SetInstanceState(battle, Results.Completed);
                break;
            case Results.InProgress when battle.Activator.IsAlive() && battle.Activator.Construction.BuildPoints <= 0:
                SetInstanceState(battle, Results.Failure);
                ActivatorDestroyed?.InvokeAt(battle.Activator.Position, 1);
                break;
            case Results.InProgress when battle.FramePassesInterval(ReminderInterval):
                if (IsStandstill(battle))
                    CleanUp(battle);
                else
                    RemindZombies(battle);
                break;
            case Results.Completed when battle.TimeSinceResult > VictoryDelay:
                SetInstanceState(battle, Results.Success);
                break;
        }
    }
}
