namespace Kelmora.ScriptingV2;

/// <summary>Where the main program or a started sub-routine stands.</summary>
public sealed class ProgramCounter(int routineI, CommandRange commands)
{
    // States that take the place of the command waited on.
    internal const int Running = -1;
    internal const int Finished = -2;
    internal const int Cancelled = -3;
    internal const int Ended = -4;

    /// <summary>The sub-routine, or −1 for the main program.</summary>
    public readonly int RoutineI = routineI;

    /// <summary>The commands it moves through.</summary>
    public readonly CommandRange Commands = commands;

    /// <summary>The command it stands at: −1 before the first, −2 when all were ended.</summary>
    public int CurrentCommand = -1;

    /// <summary>The innermost block it is in, −1 for none.</summary>
    public int ScopeI = -1;

    /// <summary>The command it waits on, or a state below zero.</summary>
    public int StalledCommand = Running;

    public bool IsRoutine => RoutineI >= 0;
    public bool IsActive => CurrentCommand >= 0;
    public bool IsStalled => StalledCommand >= 0;
    public bool IsFinished => StalledCommand < Running;
    public bool IsQuitting => StalledCommand < Finished;
}
