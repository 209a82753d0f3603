using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <content>
/// What most words need. A word with its command object and the types of its arguments is one line:
/// <code>
/// if (RoutineCompiler.MatchWord(ref parser, "SpawnParticlesAt", out var arguments))
///     return compiler.CompileCall&lt;SpawnParticlesAt&gt;(arguments, typeof(Transform), typeof(ParticleSystem));
/// </code>
/// </content>
public sealed partial class RoutineCompiler
{
    /// <summary>Takes a word with the argument list behind it.</summary>
    public static bool MatchWord(ref TextParser parser, string word, out TextParser arguments) =>
        parser.MatchArr(word, out arguments, "(");

    /// <summary>Compiles a call whose arguments are expressions separated by commas; further ones are ignored.</summary>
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

    /// <summary>Compiles the next argument of a list as an expression; its name, if it has one, is left out.</summary>
    public CompileResult CompileArgument(ref TextParser arguments, Type? type)
    {
        var argument = arguments.TakeParameter().Value;
        return CompileExpression(ref argument, type);
    }
}
