namespace Kelmora.ScriptingV2;

/// <summary>The context of a script, together with the context that started the script.</summary>
public sealed class RootExeContainer : IExecutionContext
{
    public IExecutionContext? This;
    public IExecutionContext? Parent;
}
