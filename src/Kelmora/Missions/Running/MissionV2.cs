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

    /// <summary>The tasks of the mission, known by their index.</summary>
    public TaskDisplay[] TaskDisplays = [];

    /// <summary>True when the mission begins by itself as soon as it may.</summary>
    public bool AutoActivate = true;

    /// <summary>True when the squad carries the mission out by itself.</summary>
    public bool AutoAIRun = true;

    /// <summary>The seconds that the mission takes, without the way there.</summary>
    public float AverageDuration = 30;

    /// <summary>How many rewards the mission pays; shown as its level.</summary>
    public int Difficulty = 1;

    /// <summary>Replaces the usual first reward.</summary>
    public MissionReward? RewardOverride;

    /// <summary>The condition that has to hold before the mission begins.</summary>
    public WorldCondition? ActivationCondition;

    /// <summary>The area to which the squad has to come for the mission to begin; null for anywhere.</summary>
    public Polygon2DBase? ActivationArea;

    public RoutineReference Routine;

    /// <summary>The names that only this mission's script can use.</summary>
    public VariableCollection? Variables;

    public DependencyUsages DependencyUsage;

    /// <summary>The missions that have to be complete first.</summary>
    public MissionV2?[] Dependencies = [];

    /// <summary>
    /// A base that is lit by this mission, or by one that comes after it. While that base is dark, no other mission is proposed before this
    /// one.
    /// </summary>
    public BaseSegment? LeadsTo;

    /// <summary>
    /// The base in which the player does what the mission asks for, without the squad; null for a mission out in the land.
    /// </summary>
    public BaseSegment? DoneAt;

    /// <summary>Of the missions of one channel only the first unfinished one is listed.</summary>
    public string? Channel;

    /// <summary>The turrets that the script asks for. Read from the script.</summary>
    public TurretLevelDialogueCompiler.RequirementData TurretLevelRequirements = TurretLevelDialogueCompiler.RequirementData.None;

    /// <summary>What the script does itself. Read from the script.</summary>
    public MissionCompiler.CompileFlags CompileFlags;

    /// <summary>Called when the mission is marked complete.</summary>
    public Action? OnComplete;

    private List<ICompletionListener>? _completeListeners;

    /// <summary>A listener that is told when a mission is complete.</summary>
    public interface ICompletionListener
    {
        void NotifyComplete(bool isComplete);
    }

    /// <summary>The id by which saved games know the mission: it never changes, and no other mission has it.</summary>
    public virtual string? FileId { get; set; }

    public MissionSystemV2? System { get; private set; }
    public World? World => System?.World;

    public bool IsImportant => HasFlag(MissionFlags.Important);
    public bool IsHidden => HasFlag(MissionFlags.Hidden);
    public bool IsNotified => HasFlag(MissionFlags.Notification);
    public bool IsBaseMission => (Usages & MissionUsages.Base) != 0;
    public bool IsExploreMission => (Usages & MissionUsages.Explore) != 0;
    public bool IsForcedMission => (Usages & MissionUsages.Forced) != 0;

    /// <summary>
    /// True when the mission goes on only while the squad is on it. False for one that leads the player by the hand, or is done in a base.
    /// </summary>
    public virtual bool NeedsSquad => IsExploreMission && !IsForcedMission && DoneAt is null;

    public void Initialise(MissionSystemV2? system) => System = system;

    /// <summary>Creates a run of the mission. Kinds of missions with more to remember create their own.</summary>
    public virtual MissionInstanceV2 CreateInstance() => new(System, this);

    /// <summary>Called when a run of the mission begins or ends.</summary>
    public virtual void RegisterInstance(MissionInstanceV2 instance, bool enable) { }

    public bool HasFlag(MissionFlags flags) => (Flags & flags) != 0;

    public int FindTaskById(string id) => Array.FindIndex(TaskDisplays, task => task.TaskId == id);
    public int FindTaskById(TextParser id) => Array.FindIndex(TaskDisplays, task => id.Equals(task.TaskId));

    public void RegisterCompletionListener(ICompletionListener listener, bool enable) => (_completeListeners ??= []).AddRemove(listener, enable);

    /// <summary>Tells all listeners, also when some of them leave meanwhile.</summary>
    public void NotifyComplete(bool isComplete)
    {
        try { OnComplete?.Invoke(); }
        catch (Exception error) { Log.Exception(error, this); }
        if (_completeListeners is { } listeners)
            WatcherList.Tell(listeners, isComplete, static (listener, complete) => listener.NotifyComplete(complete));
    }
}
