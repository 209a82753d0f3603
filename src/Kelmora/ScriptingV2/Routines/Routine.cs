namespace Kelmora.ScriptingV2;

/// <summary>A compiled script. It never changes, and every execution of it shares it.</summary>
public sealed class Routine
{
    /// <summary>What the script calls itself in the log.</summary>
    public string Name { get; init; } = "";

    /// <summary>Texts, null and command objects, addressed by the program.</summary>
    public object?[] Values { get; init; } = [];

    public byte[] Program { get; init; } = [];

    public Command[] Commands { get; init; } = [];

    public Scope[] Scopes { get; init; } = [];

    public SubRoutine[] SubRoutines { get; init; } = [];

    public Variable[]? Variables { get; init; }

    public int UserDataCount { get; init; }

    public int UserDataObjCount { get; init; }

    /// <summary>How many variables hold numbers.</summary>
    public int VariableCount { get; init; }

    public int DynVariableCount { get; init; }

    /// <summary>Where the main program begins; the commands before it belong to sub-routines.</summary>
    public int StartCmd { get; init; }

    /// <summary>The commands of a sub-routine, or of the main program for −1.</summary>
    public CommandRange GetCommands(int routineI) => routineI < 0
        ? new CommandRange(StartCmd, Commands.Length)
        : Scopes[SubRoutines[routineI].BeginScopeI].Commands;

    /// <summary>Where the bytes of a command begin.</summary>
    public int GetProgramStart(int commandI) => commandI == 0 ? 0 : Commands[commandI - 1].ProgramI;

    /// <summary>
    /// The last of these commands that does anything, or the one before them: some only give the counter a place to stand.
    /// </summary>
    public int FindLastCommand(CommandRange commands)
    {
        var last = commands.EndI - 1;
        while (last >= commands.BeginI && GetProgramStart(last) == Commands[last].ProgramI)
            last--;
        return last;
    }

    /// <summary>Whether one block is the other or contains it; −1 contains everything.</summary>
    public bool Encloses(int outer, int scope)
    {
        for (var steps = DepthOf(scope) - DepthOf(outer); steps > 0; steps--)
            scope = Scopes[scope].ParentScopeI;
        return scope == outer;
    }

    /// <summary>The innermost block that contains both, −1 for none.</summary>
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
