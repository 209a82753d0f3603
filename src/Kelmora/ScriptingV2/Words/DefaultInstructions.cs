/*
 * Turns the built-in words of scripts into commands. Compile tries the words in turn at the
 * parser's position, and the first one that matches pushes its command and returns. A result that
 * isn't valid means that none matched. GameTime is the one clock behind both Wait and Time.
 */
using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>The words that every script can use.</summary>
public sealed partial class DefaultInstructions : IInstructionCompiler
{
    public static readonly DefaultInstructions Default = new();

    /// <summary>Returns the game time in seconds, by which scripts wait.</summary>
    internal static Func<double> GameTime { get; set; } = static () => Clock.Now;

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        if (RoutineCompiler.MatchWord(ref parser, "Wait", out var arguments))
            return compiler.PushCommand<Waiter>(1, compiler.CompileExpression(ref arguments, typeof(float)));
        if (RoutineCompiler.MatchWord(ref parser, "Print", out arguments))
            return compiler.PushCommand<Printer>(1, compiler.CompileExpression(ref arguments, typeof(string)));
        if (compiler.MatchKeyword(ref parser, "Time"))
            return compiler.PushCommand<GetTime>();
        if (compiler.MatchKeyword(ref parser, "Return"))
            return compiler.PushCommand<Return>();

        // Blocks are statements, so they aren't tried inside an expression. If no block matches,
        // the words below get their turn.
        if (!compiler.IsInExpression && CompileBlock(ref parser, compiler) is { IsValid: true } block)
            return block;

        // The inner command is compiled first, because the check needs its result to know which
        // command to ask about.
        if (RoutineCompiler.MatchWord(ref parser, "IsStalled", out arguments))
            return compiler.PushGetIsStalled(compiler.CompileCommand(ref arguments));

        // FindRoutine has already reported an unknown name, so Accept finishes the word without
        // pushing a call.
        if (RoutineCompiler.MatchWord(ref parser, "BeginRoutine", out arguments))
            return FindRoutine(arguments, compiler, out var routine) ? compiler.PushCallRoutine(routine) : compiler.Accept();
        if (RoutineCompiler.MatchWord(ref parser, "AwaitRoutine", out arguments))
            return FindRoutine(arguments, compiler, out var routine) ? compiler.PushAwaitRoutine(routine) : compiler.Accept();
        if (RoutineCompiler.MatchWord(ref parser, "CancelRoutine", out arguments))
            return FindRoutine(arguments, compiler, out var routine) ? compiler.PushCancelRoutine(routine) : compiler.Accept();

        // The path is passed on as the raw text between the brackets, not compiled as an
        // expression, so a script can't compute it.
        if (RoutineCompiler.MatchWord(ref parser, "BeginScript", out arguments))
            return compiler.PushCommand<BeginScriptCommand>(1, compiler.PushObject(arguments.S));

        return default;
    }

    private static bool FindRoutine(TextParser name, RoutineCompiler compiler, out int routineI)
    {
        // The search advances a copy, so that the error below can still show the whole name. Index
        // 0 is a valid routine, and only a negative one means not found.
        var rest = name;
        routineI = compiler.FindRoutine(ref rest);
        if (routineI < 0)
            compiler.Report(name, $"There is no routine {name.S} before this");
        return routineI >= 0;
    }
}
