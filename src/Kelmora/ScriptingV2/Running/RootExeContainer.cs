namespace Kelmora.ScriptingV2;

/// <summary>A context together with the one that started it.</summary>
public sealed class RootExeContainer : IExecutionContext
{
    public IExecutionContext? This;
    public IExecutionContext? Parent;
}
