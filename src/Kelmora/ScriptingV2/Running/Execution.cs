namespace Kelmora.ScriptingV2;

/// <summary>
/// One run of a script for one context. Its owner steps it, asks whether it is complete and finally ends it. All of
/// this may also happen from inside its own commands.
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

        /// <summary>Commands that the player sees or hears may begin.</summary>
        EnableLoud = 1,

        All = 255,
    }

    public enum ExecutionModes { Sustain, Begin, End }

    public Routine Routine { get; }

    public IExecutionContext? Context { get; }

    /// <summary>The numbers that commands remember, then the number variables; floats as their bits.</summary>
    public int[] StackData { get; }

    /// <summary>The objects that commands remember and object variables hold.</summary>
    public object?[] DynStackData { get; }

    public ProgramCounter PrimaryCounter { get; }

    /// <summary>How many places of the script are being run, or have open commands.</summary>
    internal int CounterCount => _coroutines.Count + 1;

    private bool IsEnded => PrimaryCounter.StalledCommand == ProgramCounter.Ended;

    /// <summary>Whether the main program is over; sub-routines may go on until the execution is ended.</summary>
    public bool GetIsComplete() => PrimaryCounter.IsFinished;

    /// <summary>Gives an object to the script under the name of a variable that was declared for it.</summary>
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

    /// <summary>Ends every open command, latest first. Nothing of the script runs afterwards.</summary>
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
