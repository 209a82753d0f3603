using System.Reflection;

namespace Kelmora.ScriptingV2;

/// <summary>
/// The commands of a set: all classes inside one class that have a <see cref="ScriptWordAttribute"/>.
/// </summary>
public sealed class WordTable
{
    private readonly Dictionary<string, Word> _words = [];

    /// <param name="set">The class that contains the commands.</param>
    public WordTable(Type set)
    {
        foreach (var type in set.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic))
            if (type.GetCustomAttribute<ScriptWordAttribute>() is { } word)
                _words.Add(word.Name, new((ICommand)Activator.CreateInstance(type, nonPublic: true)!, word.Arguments));
    }

    private readonly record struct Word(ICommand Command, Type[] Arguments);

    /// <summary>Compiles the command that comes next, if it belongs to this set and brackets follow.</summary>
    public CompileResult Compile(ref Foundation.TextParser parser, RoutineCompiler compiler)
    {
        var ahead = parser;
        var name = ahead.TakeWord();
        if (!_words.TryGetValue(name, out var word) || !RoutineCompiler.MatchWord(ref parser, name, out var arguments))
            return default;
        return word.Command is ICommandCompiler own
            ? own.Compile(arguments, compiler)
            : compiler.CompileCall(word.Command, arguments, word.Arguments);
    }
}
