namespace Kelmora.ScriptingV2;

/// <summary>
/// One run of a script for a context. The owner updates it, checks whether it is complete, and finally ends it. The
/// script's own commands can do this, too.
/// </summary>
public sealed partial class Execution
{
    private static readonly Routine NoRoutine = new();

    private readonly List<ProgramCounter> _coroutines = [];
    private CommandContextData _working;
    private bool _isUpdating;
    private bool _stateInvalidated;

    public Execution(Routine? routine, IExecutionContext? context = null)
    {
        Routine = routine ?? NoRoutine;
        Context = context;
        StackData = NewSlots<int>(Routine.UserDataCount + Routine.VariableCount);
        DynStackData = NewSlots<object?>(Routine.UserDataObjCount + Routine.DynVariableCount);
        PrimaryCounter = new ProgramCounter(Routine, -1);
    }

    [Flags]
    public enum ExecutionFlags
    {
        None = 0,

        /// <summary>Commands that the player sees or hears can start.</summary>
        EnableLoud = 1,

        All = 255,
    }

    public enum ExecutionModes { Sustain, Begin, End }

    public Routine Routine { get; }

    public IExecutionContext? Context { get; }

    /// <summary>
    /// The numbers that commands store, followed by the script's number variables. Floats are stored as their bits.
    /// </summary>
    public int[] StackData { get; }

    /// <summary>The objects that commands store and that the script's object variables hold.</summary>
    public object?[] DynStackData { get; }

    public ProgramCounter PrimaryCounter { get; }

    /// <summary>
    /// The number of program counters: one for the main program, and one for each sub-routine that was started.
    /// </summary>
    internal int CounterCount => _coroutines.Count + 1;

    private bool IsEnded => PrimaryCounter.StalledCommand == ProgramCounter.Ended;

    /// <summary>
    /// True when the main program has finished. Sub-routines can continue until the execution is ended.
    /// </summary>
    public bool GetIsComplete() => PrimaryCounter.IsFinished;

    /// <summary>
    /// Sets an object variable that the script has declared. Does nothing when there is none with this name.
    /// </summary>
    public void SetExternVariable(string name, object? value)
    {
        foreach (var variable in Routine.Variables ?? [])
        {
            if (variable.Name != name || variable.Type != Variable.Types.Object)
                continue;

            DynStackData[variable.DataIndex] = value;
            return;
        }
    }

    /// <summary>
    /// Ends the script with all its open commands, the latest first. No other command runs afterwards.
    /// </summary>
    public void ForceEnd()
    {
        if (IsEnded)
            return;

        PrimaryCounter.StalledCommand = ProgramCounter.Ended;
        if (!Nesting.TryEnterEnd(this))
            return;

        try
        {
            RollbackTo(PrimaryCounter, ProgramCounter.Finished);
            for (var i = 0; i < _coroutines.Count; i++)
                RollbackTo(_coroutines[i], ProgramCounter.Finished);
        }
        finally
        {
            Nesting.Leave();
        }
    }

    private static T[] NewSlots<T>(int count) => count == 0 ? [] : new T[count];
}
