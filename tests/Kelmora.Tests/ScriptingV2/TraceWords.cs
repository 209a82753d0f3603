using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Tests.ScriptingV2;

/// <summary>Words that write a trace when they begin and end, besides the built-in ones.</summary>
public sealed class TraceWords : IInstructionCompiler, IExecutionContext
{
    public List<string> Events { get; } = [];

    /// <summary>The action that 'Call(name)' carries out when it begins.</summary>
    public Dictionary<string, Action> Calls { get; } = [];

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        var result = DefaultInstructions.Default.Compile(ref parser, compiler);
        if (result.IsValid)
            return result;

        if (RoutineCompiler.MatchWord(ref parser, "Mark", out var name))
            return compiler.PushCommand<Mark>(1, compiler.PushObject(name.S));
        if (RoutineCompiler.MatchWord(ref parser, "Call", out name))
            return compiler.PushCommand<Call>(1, compiler.PushObject(name.S));
        if (RoutineCompiler.MatchWord(ref parser, "Loud", out name))
            return compiler.PushCommand<Loud>(1, compiler.PushObject(name.S));
        if (RoutineCompiler.MatchWord(ref parser, "Ask", out name))
            return compiler.PushCommand<Ask>(1, compiler.PushObject(name.S));
        if (RoutineCompiler.MatchWord(ref parser, "Open", out name))
            return compiler.PushCommand<Open>(1, compiler.PushObject(name.S));
        if (RoutineCompiler.MatchWord(ref parser, "Say", out var arguments))
            return compiler.CompileCall<Say>(arguments, typeof(EvalVariable));
        return default;
    }

    private static void Write(CommandContext context, string text) =>
        ((TraceWords)context.Context!).Events.Add(text + context.GetParameter<string>(0));

    private class Mark : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) => Write(context, enable ? "+" : "-");
    }

    /// <summary>An object that is open as long as its block, and can be passed to other words.</summary>
    private sealed class Open : ICommandInvoke, ICommandUserDataObj, ICommandValue
    {
        public void Register(CommandContext context, bool enable)
        {
            Write(context, enable ? "+" : "-");
            context.UserDataObject = enable ? $"[{context.GetParameter<string>(0)}]" : null;
        }

        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(context.UserDataObject);
    }

    private sealed class Loud : Mark, ICommandLoud;

    private sealed class Say : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context) => Write(context, "");
    }

    /// <summary>Carries out the same action as 'Call', and has the value 1.</summary>
    private sealed class Ask : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context)
        {
            ((TraceWords)context.Context!).Calls[context.GetParameter<string>(0)!]();
            return 1;
        }
    }

    private sealed class Call : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable)
        {
            Write(context, enable ? "+" : "-");
            if (enable)
                ((TraceWords)context.Context!).Calls[context.GetParameter<string>(0)!]();
        }
    }
}
