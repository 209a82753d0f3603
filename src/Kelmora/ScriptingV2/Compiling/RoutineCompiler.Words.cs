using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <content>
/// Methods for sets of words. A word with its command and the types of its arguments is compiled in one line:
/// <code>
/// if (RoutineCompiler.MatchWord(ref parser, "SpawnParticlesAt", out var arguments))
///     return compiler.CompileCall&lt;SpawnParticlesAt&gt;(arguments, typeof(Transform), typeof(ParticleSystem));
/// </code>
/// </content>
public sealed partial class RoutineCompiler
{
    /// <summary>Takes the word and the arguments in brackets behind it, if both come next.</summary>
    public static bool MatchWord(ref TextParser parser, string word, out TextParser arguments) =>
        parser.MatchArr(word, out arguments, "(");

    /// <summary>
    /// Compiles a call whose arguments are expressions, separated by commas. Additional arguments are ignored.
    /// </summary>
    public CompileResult CompileCall<T>(TextParser arguments, params ReadOnlySpan<Type> types)
        where T : class, ICommand, new() => CompileCall(StaticInstance<T>.Item, arguments, types);

    /// <inheritdoc cref="CompileCall{T}"/>
    public CompileResult CompileCall(ICommand command, TextParser arguments, params ReadOnlySpan<Type> types)
    {
        var values = Accept();
        foreach (var type in types)
            values += CompileArgument(ref arguments, type);
        return PushCommand(command, types.Length, values);
    }

    /// <summary>
    /// Compiles the next argument of a list as an expression. If the argument has a name, the name is ignored.
    /// </summary>
    public CompileResult CompileArgument(ref TextParser arguments, Type? type)
    {
        var argument = arguments.TakeParameter().Value;
        return CompileExpression(ref argument, type);
    }
}
