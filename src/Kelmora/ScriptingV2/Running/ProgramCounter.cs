namespace Kelmora.ScriptingV2;

/// <summary>Where the main program or a started sub-routine stands.</summary>
public sealed class ProgramCounter
{
    // States that take the place of the command waited on.
    internal const int Running = -1;
    internal const int Finished = -2;
    internal const int Cancelled = -3;
    internal const int Ended = -4;

    /// <summary>The sub-routine, or −1 for the main program.</summary>
    public readonly int RoutineI;

    /// <summary>The commands it moves through.</summary>
    public readonly CommandRange Commands;

    /// <summary>The command it stands at: −1 before the first, −2 when all were ended.</summary>
    public int CurrentCommand = -1;

    /// <summary>The innermost block it is in, −1 for none.</summary>
    public int ScopeI = -1;

    /// <summary>The command it waits on, or a state below zero.</summary>
    public int StalledCommand = Running;

    private readonly int _lastCommand;

    public ProgramCounter(Routine routine, int routineI)
    {
        RoutineI = routineI;
        Commands = routine.GetCommands(routineI);
        _lastCommand = routine.FindLastCommand(Commands);
    }

    /// <summary>
    /// Where it goes unless it is steered: to the end when nothing is left to do, so that what began last stays open for
    /// as long as the script, however deep it stands.
    /// </summary>
    public int FollowingCommand =>
        CurrentCommand >= _lastCommand ? Commands.EndI : Math.Max(Commands.BeginI, CurrentCommand + 1);

    public bool IsRoutine => RoutineI >= 0;
    public bool IsActive => CurrentCommand >= 0;
    public bool IsStalled => StalledCommand >= 0;
    public bool IsFinished => StalledCommand < Running;
    public bool IsQuitting => StalledCommand < Finished;
}
