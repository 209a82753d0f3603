using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>
/// Plays the talks outside missions: remarks about each new height that the turrets reach, and lines about what happens to
/// bases. It waits while something more important is shown.
/// </summary>
public sealed partial class DialogueManager : Component
{
    /// <summary>The names that the scripts can use.</summary>
    public VariableCollection? Variables;

    /// <summary>How important a talk is, compared with other things to show.</summary>
    public BusyReference? TurretDlgBusy;

    private TurretLevelDialogueCompiler? _compiler;

    public World? World { get; private set; }

    private bool IsFree => TurretDlgBusy is not { IsNoContest: false };

    /// <summary>Starts with a world. Remarks that are already reached count as made.</summary>
    public void Initialise(World world)
    {
        World = world;
        _waiting = NoRemark;
        _currentTurretDlg = -1;
        _currentTurretDlg = GetTurretDlgIndex();
    }

    protected override void OnFrame()
    {
        UpdateTurrets();
        UpdateEvents();
    }

    protected override void OnDestroy() => BeginExecution(default);

    /// <summary>Compiles and begins a talk. It is compiled each time, because its names may stand for other things by now.</summary>
    private Execution? Begin(RoutineReference dialogue) =>
        (_compiler ??= new(this)).Compile(dialogue) is { } routine ? new Execution(routine) : null;
}
