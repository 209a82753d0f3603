namespace Kelmora.ScriptingV2;

/// <summary>
/// The main program or one sub-routine while it is compiled. Each counts its own commands and blocks from zero; they
/// are joined, and renumbered, when all are complete.
/// </summary>
internal sealed class ProgramPart(string name)
{
    public readonly string Name = name;
    public readonly List<byte> Program = [];
    public readonly List<Command> Commands = [];
    public readonly List<Scope> Scopes = [];

    /// <summary>The innermost open block.</summary>
    public int ScopeI = -1;

    public CommandFlags PendingFlags;

    /// <summary>Values the pending command has left behind so far.</summary>
    public int PendingValues;

    public bool HasPendingBytes => Program.Count > (Commands.Count == 0 ? 0 : Commands[^1].ProgramI);

    public void AddCommand()
    {
        Commands.Add(new Command(Program.Count, ScopeI, PendingFlags));
        PendingValues = 0;
    }
}
