using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

public sealed partial class RoutineCompiler
{
    // The deepest nesting in a script. No script needs more, and the call stack is large enough for it.
    private const int MostNested = 64;

    private TextParser _position;
    private int _nested;

    /// <summary>Logs an error in the script with its position. The compiling continues.</summary>
    public void Report(in TextParser at, string message) => Log.Error(Locate(at) + message);

    /// <summary>
    /// Takes the keyword if it comes next. It is also taken from the beginning of a longer word, with a warning.
    /// </summary>
    public bool MatchKeyword(ref TextParser parser, string keyword)
    {
        if (!parser.PeekMatch(keyword))
            return false;

        var next = parser.I + keyword.Length;
        if (next < parser.End && IsWordCharacter(parser.String[next]))
            Log.Warning($"{Locate(parser)}\"{keyword}\" is taken from the beginning of \"{new TextParser(parser.String, parser.I, parser.End).TakeWord()}\"");
        return parser.Match(keyword);
    }

    private static bool IsWordCharacter(char c) => char.IsLetterOrDigit(c) || c == '_';

    private string Locate(in TextParser at)
    {
        var before = at.String.AsSpan(0, Math.Clamp(at.I, 0, at.String.Length));
        var column = before.Length - before.LastIndexOf('\n');
        return $"{_name}({before.Count('\n') + 1},{column}): ";
    }

    private void Enter(in TextParser at)
    {
        _position = at;
        if (++_nested > MostNested)
            throw new ScriptException("Nested too deeply");
    }

    private void Leave() => _nested--;
}
