using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

public sealed partial class RoutineCompiler
{
    /// <summary>Compiles statements up to the end of the text, or up to the first unknown statement.</summary>
    public CompileResult CompileCommands(ref TextParser parser)
    {
        using var command = BeginCommand();
        while (true)
        {
            SkipComments(ref parser);
            if (!parser.IsAtEnd)
            {
                if (parser.Match('&'))
                    command.MarkNoSustain();
                if (parser.Match('!'))
                    command.MarkRemained();

                var start = parser.I;
                var statement = CompileCommand(ref parser);
                if (!statement.IsValid || parser.I == start)
                    break;

                _part.PendingValues += Math.Max(0, statement.Parameters);
                SkipComments(ref parser);
                if (parser.Match(';'))
                {
                    command.Flush();
                    continue;
                }
            }

            if (parser.IsAtEnd)
                break;
        }
        return Accept();
    }

    /// <summary>Compiles one statement: a declaration, an assignment or a word.</summary>
    public CompileResult CompileCommand(ref TextParser parser)
    {
        SkipComments(ref parser);
        Enter(parser);

        var variable = DeclareVariable(ref parser) ?? FindVariable(ref parser);
        if (variable is { } target)
        {
            if (parser.Match('='))
            {
                var stored = CompileVariableAssign(target, ref parser, typeof(object));
                Leave();
                return stored;
            }
            Report(parser, "Unknown variable declaration");
        }

        var result = CompileWord(ref parser);
        if (!result.IsValid)
            Report(parser, "Failed to parse command " + parser.S);
        Leave();
        return result;
    }

    /// <summary>Returns the result for a text that is known and leaves no value.</summary>
    public CompileResult Accept() => new(Instructions);

    public Variable CompileDeclareVariable(Variable.Types type, string name, bool isExtern)
    {
        var index = type == Variable.Types.Object ? _userDataObjCount++ : _variableCount++;
        var variable = new Variable(type, name, index, isExtern);
        _variables.Add(variable);
        return variable;
    }

    public CompileResult CompileVariableAssign(Variable variable, ref TextParser parser, Type type)
    {
        var start = parser;
        var result = CompileExpression(ref parser, type);
        if (result.Parameters < 1)
            Report(start, $"There is no value for {variable.Name}");

        EmitSave(variable);
        MarkCommandFlag(CommandFlags.HasBeginInvoke);
        return result with { Compiler = Instructions, Parameters = result.Parameters - 1 };
    }

    /// <summary>
    /// Takes the name of a variable if one comes next, and returns the variable. Of several with the
    /// same name, the first is used.
    /// </summary>
    public Variable? FindVariable(ref TextParser parser)
    {
        parser.DoWS();
        var next = parser;
        var name = next.CreateWord();
        foreach (var variable in _variables)
        {
            if (!name.Equals(variable.Name))
                continue;

            parser = next;
            return variable;
        }
        return null;
    }

    /// <summary>
    /// Takes the next word and returns the index of the sub-routine with this name, or -1. Only sub-routines that were
    /// compiled before are found.
    /// </summary>
    public int FindRoutine(ref TextParser parser)
    {
        var name = parser.CreateWord();
        return _subRoutines.FindIndex(routine => name.Equals(routine.Name));
    }

    /// <summary>Skips white space and comments.</summary>
    public static void SkipComments(ref TextParser parser)
    {
        while (true)
        {
            parser.DoWS();
            if (parser.PeekMatch("/*"))
                parser.I = TextParser.ParseUntil(parser.String, parser.I + 2, parser.End, "*/", true);
            else if (parser.PeekMatch("//"))
                parser.I = TextParser.ParseUntilNewLine(parser.String, parser.I, parser.End);
            else
                return;
        }
    }

    /// <summary>
    /// Takes the text of a block: the content of the brackets that come next, or else everything up to the next ";".
    /// </summary>
    public TextParser GetStatement(ref TextParser parser)
    {
        parser.DoWS();
        if (parser.IsAtEnd || parser[0] is not ('"' or '(' or '[' or '{'))
            return parser.CreateSubUntil(";");

        var start = parser;
        var inside = parser.CreateItem();
        if (inside.End == start.End)
            Report(start, "The block is never closed");
        return inside;
    }

    private Variable? DeclareVariable(ref TextParser parser)
    {
        var next = parser;
        var isExtern = MatchKeyword(ref next, "extern");
        var type = MatchKeyword(ref next, "float") ? Variable.Types.Float
            : MatchKeyword(ref next, "int") ? Variable.Types.Int
            : MatchKeyword(ref next, "string") || MatchKeyword(ref next, "object") ? Variable.Types.Object
            : Variable.Types.None;
        if (type == Variable.Types.None)
            return null;

        var name = next.TakeWord();
        if (name.Length == 0)
            throw new ScriptException("A variable needs a name");

        parser = next;
        return CompileDeclareVariable(type, name, isExtern);
    }

    private CompileResult CompileWord(ref TextParser parser)
    {
        var start = parser;
        var result = Instructions.Compile(ref parser, this);
        if (parser.I > parser.End)
        {
            Report(start, "A bracket is closed only outside its block");
            parser.I = parser.End;
        }
        else if (parser.I == parser.String.Length && IsNeverClosed(start))
        {
            Report(start, "A bracket is never closed");
        }
        return result;
    }

    private static bool IsNeverClosed(TextParser word)
    {
        word.CreateWord();
        return word.PeekMatch('(') && TextParser.ParseBrackets(word.String, word.I) == word.String.Length;
    }
}
