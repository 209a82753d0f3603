/*
 * Compiles conditional blocks, plain braces and named routines. CompileBlock picks the form by its
 * first word, CompileScope takes the body and a possible cancel block from the text, and
 * CompileBody emits the header command, followed by the commands of the body, in one scope. The
 * header receives the condition as its argument and decides at run time whether the script stays
 * in that scope.
 */
using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

public sealed partial class DefaultInstructions
{
    private const string Cancel = "cancel";

    private static CompileResult CompileBlock(ref TextParser parser, RoutineCompiler compiler)
    {
        // When is the one word that passes a second header, so a cancel block is accepted only
        // after it.
        if (RoutineCompiler.MatchWord(ref parser, "When", out var condition))
            return CompileScope<When>(condition, ref parser, compiler, StaticInstance<WhenCancel>.Item);
        if (RoutineCompiler.MatchWord(ref parser, "Hold", out condition))
            return CompileScope<Hold>(condition, ref parser, compiler);
        if (RoutineCompiler.MatchWord(ref parser, "If", out condition))
            return CompileScope<If>(condition, ref parser, compiler);
        if (RoutineCompiler.MatchWord(ref parser, "Loop", out condition))
            return CompileScope<Loop>(condition, ref parser, compiler);
        if (RoutineCompiler.MatchWord(ref parser, "LoopIf", out condition))
            return CompileScope<LoopIf>(condition, ref parser, compiler);

        if (parser.PeekMatch('{'))
        {
            var body = compiler.GetStatement(ref parser);
            using (compiler.BeginScope())
                return compiler.CompileCommands(ref body);
        }

        if (RoutineCompiler.MatchWord(ref parser, "Routine", out var name))
        {
            var body = compiler.GetStatement(ref parser);
            using (compiler.BeginSubRoutine(name.S))
                return compiler.CompileCommands(ref body);
        }

        // This result isn't valid, which tells Compile that no block begins here and that it
        // should try its remaining words.
        return default;
    }

    /// <summary>
    /// Compiles a block whose first command checks the condition and controls whether the script stays in the block. If
    /// a "cancel" block follows, an outer block contains both: the conditional block, and behind it the commands that
    /// run when that block is cancelled.
    /// </summary>
    private static CompileResult CompileScope<T>(TextParser condition, ref TextParser parser, RoutineCompiler compiler,
        ICommand? headerWithCancel = null) where T : class, ICommand, new()
    {
        var body = compiler.GetStatement(ref parser);
        ICommand header = StaticInstance<T>.Item;

        if (!MatchCancel(ref parser))
        {
            CompileBody(header, condition, body, compiler);
        }
        else if (headerWithCancel is null)
        {
            compiler.Report(parser, $"\"{Cancel}\" cannot follow {typeof(T).Name}");
            // Takes the rejected cancel block from the text without compiling it, so that
            // compilation goes on behind it.
            compiler.GetStatement(ref parser);
            CompileBody(header, condition, body, compiler);
        }
        else
        {
            var cancelled = compiler.GetStatement(ref parser);
            // WhenCancel finds the end of the cancel commands as the end of its parent scope. This
            // outer scope must therefore contain the conditional block and the cancel commands,
            // and nothing else.
            using (compiler.BeginScope())
            {
                CompileBody(headerWithCancel, condition, body, compiler);
                compiler.CompileCommands(ref cancelled);
            }
        }
        return compiler.Accept();
    }

    private static void CompileBody(ICommand header, TextParser condition, TextParser body, RoutineCompiler compiler)
    {
        using var scope = compiler.BeginScope();
        using (compiler.BeginCommand())
        {
            var values = compiler.CompileExpression(ref condition, typeof(bool));

            // The condition is a command without a value. It counts as true as long as the command waits.
            if (values.Parameters == 0)
                values = compiler.PushGetIsStalled(values);
            // The header goes before the body because it has to be able to leave the block before
            // the commands in it run.
            compiler.PushCommand(header, 1, values);
        }
        // These two headers send the script back to the beginning of the block through Repeat, so
        // their bodies are compiled between the two MarkLoop calls.
        var isLoop = header is Loop or LoopIf;
        if (isLoop)
            compiler.MarkLoop(true);
        compiler.CompileCommands(ref body);
        if (isLoop)
            compiler.MarkLoop(false);
    }

    private static bool MatchCancel(ref TextParser parser)
    {
        // Reads ahead on a copy. If the next word isn't cancel, the caller's parser still stands
        // before the skipped comments and that word.
        var next = parser;
        RoutineCompiler.SkipComments(ref next);
        if (!next.CreateWord().Equals(Cancel))
            return false;

        parser = next;
        return true;
    }
}
