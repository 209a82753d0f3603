namespace Kelmora.Tests.ScriptingV2;

public sealed class ScriptBalanceTests
{
    private const int Scripts = 5000;

    private readonly Random _random = new(3);
    private char _name;

    [Fact]
    public void Every_command_that_begins_ends_once_however_blocks_are_nested_and_left()
    {
        for (var i = 0; i < Scripts; i++)
        {
            _name = 'a';
            var text = $"Routine(r) {{ {Statements(1)} }} {Statements(0)} &BeginRoutine(r); {Statements(1)}";
            using var run = new ScriptRun();
            var execution = run.Begin(text);
            for (var name = 'a'; name < _name; name++)
                run.Words.Calls[name.ToString()] = execution.ForceEnd;

            var trace = run.Trace(execution);

            var open = new HashSet<string>();
            var begun = new HashSet<string>();
            var mayRepeat = text.Contains("Loop");
            foreach (var step in run.Words.Events)
            {
                var isSound = step[0] switch
                {
                    '+' => open.Add(step[1..]) && (begun.Add(step[1..]) || mayRepeat),
                    '-' => open.Remove(step[1..]),
                    _ => true,
                };
                Assert.True(isSound, $"{text}\n{trace}");
            }
            Assert.True(open.Count == 0, $"{text}\n{trace}");
        }
    }

    private string Statements(int depth)
    {
        var text = "";
        for (var count = _random.Next(1, 4); count > 0; count--)
            text += Statement(depth) + " ";
        return text;
    }

    private string Statement(int depth) => _random.Next(depth < 3 ? 13 : 6) switch
    {
        0 => $"Wait({_random.Next(4)});",
        1 => _random.Next(4) == 0 ? $"Call({_name++});" : "Wait(1);",
        < 6 => $"Mark({_name++});",
        6 => $"{{ {Statements(depth + 1)}}}",
        7 => $"If({Condition()}) {{ {Statements(depth + 1)}}}",
        8 => $"When({Condition()}) {{ {Statements(depth + 1)}}}",
        9 => $"When({Condition()}) {{ {Statements(depth + 1)}}} cancel {{ {Statements(depth + 1)}}}",
        10 => $"Hold({Condition()}) {{ {Statements(depth + 1)}}}",
        11 => $"Loop({Condition()}) {{ {Statements(depth + 1)}}}",
        _ => depth > 0 ? "Return;" : "Wait(2);",
    };

    private string Condition() => _random.Next(4) switch
    {
        0 => "true",
        1 => "false",
        2 => $"Wait({_random.Next(4)})",
        _ => $"Time < {_random.Next(1, 6)}",
    };
}
