using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.ScriptingV2;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>An authored mission, placed below the <see cref="MissionSystemV2"/>. Each run of it is a <see cref="MissionInstanceV2"/>.</summary>
public partial class MissionV2 : Component, IFileId
{
    public MissionFlags Flags = MissionFlags.Important | MissionFlags.Notification;
    public MissionUsages Usages = MissionUsages.Explore;
    public DisplayData Display = new();

    /// <summary>Its tasks, known by their index.</summary>
    public TaskDisplay[] TaskDisplays = [];

    /// <summary>Begins by itself as soon as it may.</summary>
    public bool AutoActivate = true;

    /// <summary>The squad carries it out by itself.</summary>
    public bool AutoAIRun = true;

    /// <summary>Seconds, without the way there.</summary>
    public float AverageDuration = 30;

    /// <summary>How many rewards it pays; shown as its level.</summary>
    public int Difficulty = 1;

    /// <summary>In place of what the first reward usually is.</summary>
    public MissionReward? RewardOverride;

    /// <summary>Has to hold before anything happens.</summary>
    public WorldCondition? ActivationCondition;

    /// <summary>Where the squad has to come for it to begin; without one it begins anywhere.</summary>
    public Polygon2DBase? ActivationArea;

    public RoutineReference Routine;

    /// <summary>What its script knows by name.</summary>
    public VariableCollection? Variables;

    public DependencyUsages DependencyUsage;

    /// <summary>Have to be complete first.</summary>
    public MissionV2?[] Dependencies = [];

    /// <summary>A base that is lit by this mission, or by one that comes after it. While that is dark, no other mission is proposed before it.</summary>
    public BaseSegment? LeadsTo;

    /// <summary>What it asks for is done in this base, by the player, and no squad has to go anywhere.</summary>
    public BaseSegment? DoneAt;

    /// <summary>Of the missions of one channel only the first unfinished one is listed.</summary>
    public string? Channel;

    /// <summary>Gathered from the script.</summary>
    public TurretLevelDialogueCompiler.RequirementData TurretLevelRequirements = TurretLevelDialogueCompiler.RequirementData.None;

    /// <summary>Gathered from the script.</summary>
    public MissionCompiler.CompileFlags CompileFlags;

    /// <summary>Called when it is marked complete.</summary>
    public Action? OnComplete;

    private List<ICompletionListener>? _completeListeners;

    /// <summary>Follows whether a mission is complete.</summary>
    public interface ICompletionListener
    {
        void NotifyComplete(bool isComplete);
    }

    /// <summary>Stable, and unlike that of any other mission: a save knows it by this.</summary>
    public virtual string? FileId { get; set; }

    public MissionSystemV2? System { get; private set; }
    public World? World => System?.World;

    public bool IsImportant => HasFlag(MissionFlags.Important);
    public bool IsHidden => HasFlag(MissionFlags.Hidden);
    public bool IsNotified => HasFlag(MissionFlags.Notification);
    public bool IsBaseMission => (Usages & MissionUsages.Base) != 0;
    public bool IsExploreMission => (Usages & MissionUsages.Explore) != 0;
    public bool IsForcedMission => (Usages & MissionUsages.Forced) != 0;

    /// <summary>It goes on only while somebody is on it; one that leads by the hand, or is done in a base, does so for everybody.</summary>
    public virtual bool NeedsSquad => IsExploreMission && !IsForcedMission && DoneAt is null;

    public void Initialise(MissionSystemV2? system) => System = system;

    /// <summary>A run of it. Kinds of missions with more to remember make their own.</summary>
    public virtual MissionInstanceV2 CreateInstance() => new(System, this);

    /// <summary>One of its runs begins or ends.</summary>
    public virtual void RegisterInstance(MissionInstanceV2 instance, bool enable) { }

    public bool HasFlag(MissionFlags flags) => (Flags & flags) != 0;

    public int FindTaskById(string id) => Array.FindIndex(TaskDisplays, task => task.TaskId == id);
    public int FindTaskById(TextParser id) => Array.FindIndex(TaskDisplays, task => id.Equals(task.TaskId));

    public void RegisterCompletionListener(ICompletionListener listener, bool enable) => (_completeListeners ??= []).AddRemove(listener, enable);

    /// <summary>Tells everybody, also when some of them leave meanwhile.</summary>
    public void NotifyComplete(bool isComplete)
    {
        try { OnComplete?.Invoke(); }
        catch (Exception error) { Log.Exception(error, this); }
        if (_completeListeners is { } listeners)
            WatcherList.Tell(listeners, isComplete, static (listener, complete) => listener.NotifyComplete(complete));
    }
}
