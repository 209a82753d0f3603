namespace Kelmora.ScriptingV2;

/// <summary>The position at which the main program or a sub-routine stands.</summary>
public sealed class ProgramCounter
{
    // States that are stored instead of the command for which the script waits.
    internal const int Running = -1;
    internal const int Finished = -2;
    internal const int Cancelled = -3;
    internal const int Ended = -4;

    /// <summary>The index of the sub-routine, or -1 for the main program.</summary>
    public readonly int RoutineI;

    /// <summary>The commands through which the counter moves.</summary>
    public readonly CommandRange Commands;

    /// <summary>The index of the current command. -1 before the first one, -2 when all have been ended.</summary>
    public int CurrentCommand = -1;

    /// <summary>The index of the innermost block around the current command, or -1.</summary>
    public int ScopeI = -1;

    /// <summary>The command for which the script waits, or a negative state.</summary>
    public int StalledCommand = Running;

    private readonly int _lastCommand;

    public ProgramCounter(Routine routine, int routineI)
    {
        RoutineI = routineI;
        Commands = routine.GetCommands(routineI);
        _lastCommand = routine.FindLastCommand(Commands);
    }

    /// <summary>
    /// The next command, if no command changes the way. After the last command that does anything this is the end of
    /// the program. So the effect of that command lasts as long as the script.
    /// </summary>
    public int FollowingCommand =>
        CurrentCommand >= _lastCommand ? Commands.EndI : Math.Max(Commands.BeginI, CurrentCommand + 1);

    public bool IsRoutine => RoutineI >= 0;
    public bool IsActive => CurrentCommand >= 0;
    public bool IsStalled => StalledCommand >= 0;
    public bool IsFinished => StalledCommand < Running;
    public bool IsQuitting => StalledCommand < Finished;
}
