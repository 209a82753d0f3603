/*
 * Turns an expression into code for a stack. Each value is emitted as soon as it is read, while
 * its operator waits in _pendingOperators until both operands are there. CompileExpression sets up
 * the state, lets CompileTerms alternate between terms and operators, and then restores the state.
 * Nested expressions share the one list, and each touches only the operators above its own floor.
 */
using System.Text;
using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

public sealed partial class RoutineCompiler
{
    /// <summary>
    /// The first match wins, so longer operators must come before their beginnings. With "&lt;"
    /// first, "&lt;=" would be taken as "&lt;" and leave "=" behind.
    /// </summary>
    private static readonly (string Text, Operation.Types Operation)[] Operators =
    [
        ("&&", Operation.Types.CompareAnd),
        ("||", Operation.Types.CompareOr),
        ("==", Operation.Types.CompareEqual),
        ("!=", Operation.Types.CompareNEqual),
        ("<=", Operation.Types.CompareLEqual),
        (">=", Operation.Types.CompareGEqual),
        ("<", Operation.Types.CompareLess),
        (">", Operation.Types.CompareGreater),
        ("+", Operation.Types.Add),
        ("-", Operation.Types.Subtract),
        ("*", Operation.Types.Multiply),
        ("/", Operation.Types.Divide),
    ];

    private readonly List<Operation.Types> _pendingOperators = [];
    /// <summary>
    /// A count and not a flag, because the end of an inner expression does not end the outer one.
    /// </summary>
    private int _openExpressions;

    public Expression Expression { get; private set; }

    /// <summary>
    /// True while an expression is compiled. Blocks are not allowed there, because they have no value.
    /// </summary>
    public bool IsInExpression => _openExpressions > 0;

    /// <summary>Compiles an expression, which ends at a ";" or at the end of the text.</summary>
    public CompileResult CompileExpression(ref TextParser parser, Type? requiredType)
    {
        Enter(parser);
        var outer = Expression;
        var floor = _pendingOperators.Count;
        Expression = new Expression(requiredType);
        _openExpressions++;

        var values = CompileTerms(ref parser, floor);

        // Operators are left over when a term has no operator behind it, as in "1 + 2 3". The
        // outer expression would otherwise emit them as its own.
        _pendingOperators.RemoveRange(floor, _pendingOperators.Count - floor);
        _openExpressions--;
        Expression = outer;
        Leave();
        return new CompileResult(Instructions, values);
    }

    private int CompileTerms(ref TextParser parser, int floor)
    {
        var values = 0;
        while (true)
        {
            SkipComments(ref parser);
            if (!parser.IsAtEnd)
                values += CompileTerm(ref parser);
            else if (_pendingOperators.Count > floor)
                Report(parser, "An operator has nothing behind it");

            SkipComments(ref parser);
            // Each operator turns two values into one, so three values with two operators leave 3
            // - 2 = 1. The ";" stays in the text for the caller.
            if (parser.IsAtEnd || parser.PeekMatch(';'))
                return values - EmitOperators(floor, 0);

            if (!MatchOperator(ref parser, out var next))
            {
                Report(parser, "Failed to find operator at " + parser.S);
                return values;
            }

            // Waiting operators of the same or a higher precedence go first, so equal ones group
            // from the left: "8 - 3 - 2" emits 8, 3, Subtract, 2, Subtract, which gives 3 and not
            // 7.
            values -= EmitOperators(floor, Operation.GetPrecedence(next));
            _pendingOperators.Add(next);
        }
    }

    private int CompileTerm(ref TextParser parser)
    {
        var isInverted = parser.Match('!');
        var values = CompileValue(ref parser);
        // Emitted directly behind the value, so it inverts this term alone, before any waiting
        // operator is applied.
        if (isInverted)
            Emit(Operation.Types.BoolInvert);
        return values;
    }

    private int CompileValue(ref TextParser parser)
    {
        if (parser.TakeNumber() is { IsValid: true } number)
            return (number.IsInteger ? PushConstant(number.ReadInteger()) : PushConstant(number.ReadFloat())).Parameters;
        if (parser.PeekMatch('"'))
            return PushObject(TakeText(ref parser)).Parameters;
        // Keywords are tried before variables, so a name that begins with one is taken as the
        // keyword.
        if (MatchKeyword(ref parser, "true"))
            return PushConstant(true).Parameters;
        if (MatchKeyword(ref parser, "false"))
            return PushConstant(false).Parameters;
        if (MatchKeyword(ref parser, "null"))
            return PushObject(null).Parameters;

        if (FindVariable(ref parser) is { } variable)
        {
            EmitLoad(variable);
            return 1;
        }

        var result = CompileWord(ref parser);
        if (!result.IsValid)
            Report(parser, "Failed to parse term " + parser.S);
        return result.Parameters;
    }

    /// <summary>Takes a quoted text. White space directly after the first quote is skipped.</summary>
    private string TakeText(ref TextParser parser)
    {
        var start = parser;
        parser.Match('"');

        var text = new StringBuilder();
        for (; !parser.PeekMatch('"'); parser.I++)
        {
            if (parser.IsAtEnd)
            {
                Report(start, "The text is never closed");
                return text.ToString();
            }

            // A backslash keeps a quote from ending the text: \" adds a plain quote. This step
            // skips the backslash, and the loop skips the character behind it. A backslash at the
            // very end stands for itself.
            if (parser[0] == '\\' && parser.Length > 1)
            {
                parser.I++;
                text.Append(parser[0] switch { 'n' => '\n', 't' => '\t', var other => other });
            }
            else
            {
                text.Append(parser[0]);
            }
        }

        parser.Match('"');
        return text.ToString();
    }

    private static bool MatchOperator(ref TextParser parser, out Operation.Types operation)
    {
        foreach (var (text, candidate) in Operators)
        {
            if (!parser.Match(text))
                continue;

            operation = candidate;
            return true;
        }

        operation = default;
        return false;
    }

    /// <summary>Emits the waiting operators that have at least this precedence, and returns their number.</summary>
    private int EmitOperators(int floor, int precedence)
    {
        var count = 0;
        // Takes the newest operator first and stops at the first weaker one, or at the floor,
        // below which the operators belong to outer expressions.
        for (; _pendingOperators.Count > floor && Operation.GetPrecedence(_pendingOperators[^1]) >= precedence; count++)
        {
            Emit(_pendingOperators[^1]);
            _pendingOperators.RemoveAt(_pendingOperators.Count - 1);
        }
        return count;
    }
}
