using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>
/// Runs the missions: begins each as soon as it may, advances its script in every frame, and remembers which are complete and
/// which still have to be paid.
/// </summary>
public partial class MissionSystemV2 : SystemBase, ISerializable
{
    /// <summary>The mission that begins when the player leaves the first beach.</summary>
    public MissionV2? FirstExploreMission;

    public MissionReward? DefaultExploreReward;
    public MissionReward? DefaultBaseReward;

    /// <summary>Rewards to choose from for each further point of difficulty.</summary>
    public List<MissionReward> RewardPool = [];

    /// <summary>The names that the scripts of all missions can use.</summary>
    public VariableCollection? Variables;

    /// <summary>The mark that leads the squad to where a mission goes on.</summary>
    public IndicatorConfiguration? GoalMark;

    public AudioClipBundle? Sound_MissionBegin;
    public AudioClipBundle? Sound_MissionClaim;

    private readonly List<MissionInstanceV2?> _instances = [];
    private readonly Stack<int> _unusedIds = new();
    private MissionV2[] _missions = [];

    /// <summary>
    /// The mission that the squad was on when the game was closed, or when it turned to one that needs no squad. Null once it takes up
    /// another.
    /// </summary>
    internal MissionV2? Interrupted { get; set; }

    /// <summary>All missions, in the order of the scene.</summary>
    public IReadOnlyList<MissionV2> AllMissions => _missions;

    /// <summary>The running missions by index; null where one has ended.</summary>
    public IReadOnlyList<MissionInstanceV2?> ActiveMissions => _instances;

    public override void Initialise(World world)
    {
        base.Initialise(world);
        var missions = new List<MissionV2>();
        GetBelow(missions);
        _missions = [.. missions];
        foreach (var mission in _missions)
        {
            mission.Initialise(this);
            MissionCompiler.CollectMeta(mission);
        }
    }

    /// <summary>The first mission whose object has the name.</summary>
    public virtual MissionV2? FindMission(string name) => Array.Find(_missions, mission => mission.IsAlive() && mission.SceneObject.Name == name);

    public MissionV2? FindMissionByFileId(string fileId) => Array.Find(_missions, mission => mission.FileId == fileId);

    public MissionInstanceV2? GetMissionInstance(int index) => (uint)index < (uint)_instances.Count ? _instances[index] : null;

    public MissionInstanceV2? GetMissionInstance(MissionV2? mission)
    {
        foreach (var instance in _instances)
            if (instance is not null && ReferenceEquals(instance.Mission, mission))
                return instance;
        return null;
    }

    /// <summary>The mission that leads the player by the hand now, also when the squad is on none.</summary>
    public MissionInstanceV2? FindStory() => FindOpen(static mission => mission.IsForcedMission);

    /// <summary>The first matching mission, in the order of the scene, in which there is something to do now.</summary>
    public MissionInstanceV2? FindOpen(Predicate<MissionV2> isMeant)
    {
        foreach (var mission in _missions)
            if (!mission.IsHidden && isMeant(mission) && GetMissionInstance(mission) is { State: MissionInstanceV2.MissionStates.Active } instance)
                return instance;
        return null;
    }

    /// <summary>The mission that points the player to a target now.</summary>
    public MissionInstanceV2? FindPointingAt(GenericTarget target)
    {
        foreach (var instance in _instances)
            if (instance?.GetIsPointingAt(target) == true)
                return instance;
        return null;
    }

    public virtual bool GetIsMissionActive(MissionV2 mission) => GetMissionInstance(mission) is not null;

    /// <summary>True once the player has left the first beach, as the story told him, or to light another lamp before.</summary>
    public virtual bool GetHasStartedExploring() =>
        FirstExploreMission is not { } first || GetIsMissionComplete(first) || GetIsMissionActive(first)
        || World?.BaseSegmentSystem?.BaseSegments.FindLastIndex(static segment => segment.IsActivated) > 0;

    public virtual bool GetIsMissionDependenciesSatisfied(MissionV2 mission)
    {
        foreach (var dependency in mission.Dependencies)
            if (dependency is not null && !GetIsMissionComplete(dependency))
                return false;
        return true;
    }

    /// <summary>Whether the turret that a mission waits for was ever made, wherever it is now.</summary>
    public bool HasTurretFor(MissionV2 mission) => World!.ComputeCumulativeTurretLevel4() is var levels && mission.TurretLevelRequirements.IsReady(
        levels with { CumulativeLevel4 = MathF.Max(levels.CumulativeLevel4, World.ChallengeSystem?.Statistics.MaxTurretGlobalLevel ?? -1) });

    /// <summary>Called when a turret was made: some missions wait for that.</summary>
    public virtual void NotifyTurretFused(ETurret? turret) => UpdateMissionDependencies();

    /// <summary>Called when a squad takes a mission up, or leaves it.</summary>
    public void RegisterMissionParticipation(MissionInstanceV2 instance, bool enable)
    {
        UpdateNotifying();
        if (!enable)
            return;
        if (instance.Mission.NeedsSquad)
            Interrupted = null;
        Sound_MissionBegin.PlayOrNull();
    }

    protected override void OnDispose() => BeginUnload();

    protected override void OnFrame()
    {
        for (var i = 0; i < _instances.Count; i++)
        {
            try { _instances[i]?.Step(); }
            catch (Exception error) { Log.Exception(error, this); }
        }
        if (!_isAskedToUpdate)
            return;
        _isAskedToUpdate = false;
        UpdateMissionDependencies();
    }

    /// <summary>Lets only the squad's mission ask for attention; while the squad has none, the forced ones do.</summary>
    private void UpdateNotifying()
    {
        var isAnyTakenUp = _instances.Exists(static instance => instance is { ParticipantCount: > 0 });
        foreach (var instance in _instances)
            instance?.SetMissionFlag(MissionInstanceV2.MissionFlags.NotifyIndicators,
                instance.ParticipantCount > 0 || instance.Mission.IsForcedMission && !isAnyTakenUp);
    }
}
