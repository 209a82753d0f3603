namespace Kelmora.ScriptingV2;

/// <summary>An open block of the script that is being compiled. Disposing this closes the block.</summary>
public readonly struct ScopeScope : IDisposable
{
    private readonly RoutineCompiler _compiler;

    internal ScopeScope(RoutineCompiler compiler) => _compiler = compiler;

    public void Dispose() => _compiler.EndScope();
}
