using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>
/// Searches a name in one container and then in another. The name "this" stands for the first container itself.
/// </summary>
public sealed class RootValueContainer : IValueContainer
{
    public IValueContainer? This;
    public IValueContainer? Parent;

    public EvalVariable GetValue(ref TextParser name)
    {
        if (name.Match("this"))
            return EvalVariable.CreateAny(This);

        var start = name.I;
        var value = This?.GetValue(ref name) ?? EvalVariable.Invalid;
        return name.I == start && Parent is not null ? Parent.GetValue(ref name) : value;
    }
}
