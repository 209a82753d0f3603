namespace Kelmora.ScriptingV2;

/// <summary>
/// The main program or a sub-routine while it is compiled. Each part numbers its commands and blocks from 0. They are
/// renumbered when all parts are joined.
/// </summary>
internal sealed class ProgramPart(string name)
{
    public readonly string Name = name;
    public readonly List<byte> Program = [];
    public readonly List<Command> Commands = [];
    public readonly List<Scope> Scopes = [];

    /// <summary>The index of the innermost open block, or -1.</summary>
    public int ScopeI = -1;

    public CommandFlags PendingFlags;

    /// <summary>The number of values that the current command has left on the stack so far.</summary>
    public int PendingValues;

    public bool HasPendingBytes => Program.Count > (Commands.Count == 0 ? 0 : Commands[^1].ProgramI);

    public void AddCommand()
    {
        Commands.Add(new Command(Program.Count, ScopeI, PendingFlags));
        PendingValues = 0;
    }
}
