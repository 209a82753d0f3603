namespace Kelmora.ScriptingV2;

/// <summary>The command that is being put together; disposing closes what is left of it.</summary>
public readonly struct CommandScope : IDisposable
{
    private readonly RoutineCompiler _compiler;

    internal CommandScope(RoutineCompiler compiler) => _compiler = compiler;

    /// <summary>Closes the command; what follows belongs to the next one.</summary>
    public void Flush() => _compiler.CloseCommand();

    public void MarkNoSustain() => _compiler.MarkCommandFlag(CommandFlags.NonBlocking);

    public void MarkRemained() => _compiler.MarkCommandFlag(CommandFlags.Remained);

    public void Dispose() => Flush();
}
