using System.Reflection;

namespace Kelmora.ScriptingV2;

/// <summary>The words of one set: every command inside a class that has a <see cref="ScriptWordAttribute"/>.</summary>
public sealed class WordTable
{
    private readonly Dictionary<string, Word> _words = [];

    /// <param name="set">The class around the commands.</param>
    public WordTable(Type set)
    {
        foreach (var type in set.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic))
            if (type.GetCustomAttribute<ScriptWordAttribute>() is { } word)
                _words.Add(word.Name, new((ICommand)Activator.CreateInstance(type, nonPublic: true)!, word.Arguments));
    }

    private readonly record struct Word(ICommand Command, Type[] Arguments);

    /// <summary>When one of its words comes next, with its brackets, takes it and emits its command.</summary>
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
