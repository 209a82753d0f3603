using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>
/// Says what there is to say outside missions: a line for each new height that the turrets reach, and lines for what happens to
/// bases. It waits while something more important is shown.
/// </summary>
public sealed partial class DialogueManager : Component
{
    /// <summary>What the scripts know by name.</summary>
    public VariableCollection? Variables;

    /// <summary>How important it is that somebody speaks.</summary>
    public BusyReference? TurretDlgBusy;

    private TurretLevelDialogueCompiler? _compiler;

    public World? World { get; private set; }

    private bool IsFree => TurretDlgBusy is not { IsNoContest: false };

    /// <summary>Takes what is already reached as told.</summary>
    public void Initialise(World world)
    {
        World = world;
        (_currentTurretDlg, _waiting) = (-1, NoRemark);
        _currentTurretDlg = GetTurretDlgIndex();
    }

    protected override void OnFrame()
    {
        UpdateTurrets();
        UpdateEvents();
    }

    protected override void OnDestroy() => BeginExecution(default);

    /// <summary>Compiles and begins a talk, anew each time, for what it names may be other things by now.</summary>
    private Execution? Begin(RoutineReference dialogue) =>
        (_compiler ??= new(this)).Compile(dialogue) is { } routine ? new Execution(routine) : null;
}
