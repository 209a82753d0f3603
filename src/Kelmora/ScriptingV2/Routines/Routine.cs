namespace Kelmora.ScriptingV2;

/// <summary>A compiled script. It never changes, and all executions of the script share it.</summary>
public sealed class Routine
{
    /// <summary>The name of the script in the log.</summary>
    public string Name { get; init; } = "";

    /// <summary>The texts and command objects to which the program refers by their index.</summary>
    public object?[] Values { get; init; } = [];

    public byte[] Program { get; init; } = [];

    public Command[] Commands { get; init; } = [];

    public Scope[] Scopes { get; init; } = [];

    public SubRoutine[] SubRoutines { get; init; } = [];

    public Variable[]? Variables { get; init; }

    public int UserDataCount { get; init; }

    public int UserDataObjCount { get; init; }

    /// <summary>The number of variables that hold a number.</summary>
    public int VariableCount { get; init; }

    public int DynVariableCount { get; init; }

    /// <summary>
    /// The index of the first command of the main program. The commands before it belong to sub-routines.
    /// </summary>
    public int StartCmd { get; init; }

    /// <summary>The commands of a sub-routine, or of the main program when the index is -1.</summary>
    public CommandRange GetCommands(int routineI) => routineI < 0
        ? new CommandRange(StartCmd, Commands.Length)
        : Scopes[SubRoutines[routineI].BeginScopeI].Commands;

    /// <summary>The index of the first byte of a command.</summary>
    public int GetProgramStart(int commandI) => commandI == 0 ? 0 : Commands[commandI - 1].ProgramI;

    /// <summary>
    /// The last command of the range that does anything, or the one before the range. Some commands are empty and
    /// only mark the end of a block.
    /// </summary>
    public int FindLastCommand(CommandRange commands)
    {
        var last = commands.EndI - 1;
        while (last >= commands.BeginI && GetProgramStart(last) == Commands[last].ProgramI)
            last--;
        return last;
    }

    /// <summary>
    /// True when the block <paramref name="scope"/> is the block <paramref name="outer"/> or lies inside
    /// it. -1 contains all blocks.
    /// </summary>
    public bool Encloses(int outer, int scope)
    {
        for (var steps = DepthOf(scope) - DepthOf(outer); steps > 0; steps--)
            scope = Scopes[scope].ParentScopeI;
        return scope == outer;
    }

    /// <summary>The innermost block that contains both blocks, or -1.</summary>
    public int FindCommonScope(int a, int b)
    {
        while (a != b)
        {
            if (DepthOf(a) >= DepthOf(b))
                a = Scopes[a].ParentScopeI;
            else
                b = Scopes[b].ParentScopeI;
        }
        return a;
    }

    private int DepthOf(int scope) => scope < 0 ? 0 : Scopes[scope].Depth + 1;
}
