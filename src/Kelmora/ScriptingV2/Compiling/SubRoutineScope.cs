namespace Kelmora.ScriptingV2;

/// <summary>
/// An open sub-routine of the script that is being compiled. Disposing this completes the sub-routine.
/// </summary>
public readonly struct SubRoutineScope : IDisposable
{
    private readonly RoutineCompiler _compiler;
    private readonly ProgramPart _outer;
    private readonly ScopeScope _block;

    internal SubRoutineScope(RoutineCompiler compiler, ProgramPart outer, ScopeScope block)
    {
        _compiler = compiler;
        _outer = outer;
        _block = block;
    }

    public void Dispose()
    {
        _block.Dispose();
        _compiler.EndSubRoutine(_outer);
    }
}
