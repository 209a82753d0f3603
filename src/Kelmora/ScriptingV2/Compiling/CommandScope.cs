namespace Kelmora.ScriptingV2;

/// <summary>The command that is being compiled. Disposing this completes the command.</summary>
public readonly struct CommandScope : IDisposable
{
    private readonly RoutineCompiler _compiler;

    internal CommandScope(RoutineCompiler compiler) => _compiler = compiler;

    /// <summary>Completes the command. What is compiled next belongs to the next command.</summary>
    public void Flush() => _compiler.CloseCommand();

    public void MarkNoSustain() => _compiler.MarkCommandFlag(CommandFlags.NonBlocking);

    public void MarkRemained() => _compiler.MarkCommandFlag(CommandFlags.Remained);

    public void Dispose() => Flush();
}
