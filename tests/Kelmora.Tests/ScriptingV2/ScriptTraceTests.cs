using Kelmora.ScriptingV2;

namespace Kelmora.Tests.ScriptingV2;

/// <summary>Scripts, and what they do second by second: see <see cref="ScriptRun.Trace(string, int)"/>.</summary>
public sealed class ScriptTraceTests : IDisposable
{
    private readonly ScriptRun _run = new();

    public void Dispose() => _run.Dispose();

    [Theory]
    // Commands and waiting
    [InlineData("Mark(a); Mark(b);", "+a +b . -b -a")]
    [InlineData("Mark(a); Wait(2) Mark(b); Mark(c);", "+a +b | | +c . -c -b -a")]
    [InlineData("Wait(0); Mark(a);", "+a . -a")]
    [InlineData("&Wait(2); Mark(a);", "+a . -a")]
    [InlineData("float end = 1; &When(true) { Wait(end); Mark(a); } Mark(b);", "| +a -a +b . -b")]
    [InlineData("Mark(a); Return; Mark(b);", "+a . -a")]
    [InlineData("Wait(2); Say(Time + 1); Time;", "| | 3 .")]
    [InlineData("{ object first = Open(a); Open(b); Say(first); } Say(first);", "+a +b [a] -b -a [a] .")]
    // Blocks
    [InlineData("{ Mark(a); Mark(b); } Mark(c);", "+a +b -b -a +c . -c")]
    [InlineData("Mark(a); { { Mark(b); } Mark(c); }", "+a +b -b +c . -c -a")]
    [InlineData("If(true) { Mark(a); } Mark(b);", "+a -a +b . -b")]
    [InlineData("If(false) { Mark(a); } Mark(b);", "+b . -b")]
    [InlineData("If(false) { Mark(a); // not yet }\n Mark(k); } Mark(b);", "+b . -b")]
    [InlineData("If(Time < 1) { Wait(2); Mark(a); } Mark(b);", "| | +a -a +b . -b")]
    [InlineData("{ If(true) { If(true) { Mark(a); } } }", "+a . -a")]
    [InlineData("If(true) Mark(a); Mark(b);", "+a -a +b . -b")]
    [InlineData("When(Time < 3) { Mark(a); Wait(5); Mark(b); } Mark(c);", "+a | | | -a +c . -c")]
    [InlineData("When(Time < 3) { Mark(a); Wait(1); Mark(b); } Mark(c);", "+a | +b -b -a +c . -c")]
    [InlineData("When(Wait(2)) { Mark(a); Wait(9); } Mark(b);", "+a | | -a +b . -b")]
    [InlineData("When(!IsStalled(Wait(2))) { Mark(a); } Mark(b);", "+b . -b")]
    [InlineData("When(Time < 3) { When(Time < 1) { Mark(a); Wait(9); } Mark(b); Wait(9); } Mark(c);", "+a | -a +b | | -b +c . -c")]
    // Cancelling
    [InlineData("When(Time < 3) { Mark(a); Wait(5); } cancel { Mark(k); Wait(1); } Mark(c);", "+a | | | -a +k | -k +c . -c")]
    [InlineData("Mark(a); When(Time < 1) { Mark(b); Wait(5); } cancel { Mark(k); }", "+a +b | -b +k . -k -a")]
    [InlineData("When(Time < 3) { Mark(a); Wait(1); } cancel { Mark(k); } Mark(c);", "+a | -a +c . -c")]
    [InlineData("When(true) { If(true) { Mark(a); } } cancel { Mark(k); }", "+a . -a")]
    [InlineData("When(Time > 3) { Mark(a); } /* never */ cancel { Mark(k); } Mark(c);", "+c . -c")]
    // Holding
    [InlineData("Hold(Wait(3)) { Mark(a); } Mark(b);", "+a | | | -a +b . -b")]
    [InlineData("Hold(Time < 2) { If(true) { Mark(a); } } Mark(b);", "+a | | -a +b . -b")]
    [InlineData("Hold(Time < 2) { If(false) { Mark(a); } } Mark(b);", "| | +b . -b")]
    [InlineData("Hold(Time < 3) { When(Time < 1) { Mark(a); } } Mark(b);", "+a | -a | | +b . -b")]
    // Loops: one pass with each update, and a condition that is asked on every step
    [InlineData("int n = 0; Loop(n < 3) { Mark(a); n = n + 1; } Say(n);", "+a -a | +a -a | +a -a 3 .")]
    [InlineData("int n = 0; Loop(n < 3) { Say(n); n = n + 1; If(n == 1) { Mark(a); } } Mark(b);", "0 +a -a | 1 | 2 +b . -b")]
    [InlineData("Loop(false) { Mark(a); } Mark(b);", "+b . -b")]
    [InlineData("LoopIf(false) { Mark(a); } Mark(b);", "+a -a +b . -b")]
    [InlineData("int n = 0; LoopIf(n < 2) { n = n + 1; Mark(a); } Mark(b);", "+a -a | +a -a +b . -b")]
    [InlineData("Loop(Time < 4) { Mark(a); Wait(2); } Mark(b);", "+a | | -a +a | | -a +b . -b")]
    // Sub-routines
    [InlineData("Routine(r) { Mark(a); Wait(2); Mark(b); } BeginRoutine(r); Mark(c);", "+a | | +b | +c . -c -b -a")]
    [InlineData("Routine(r) { Mark(a); Wait(9); } { &BeginRoutine(r); Mark(b); Wait(1); } Mark(c); Wait(1);", "+a | +b | -b +c -a | . -c")]
    [InlineData("Routine(r) { Mark(a); Wait(2); Return; Mark(z); } &BeginRoutine(r); AwaitRoutine(r); Mark(b);", "+a | | | +b . -b -a")]
    [InlineData("Routine(r) { Mark(a); Wait(9); } &BeginRoutine(r); Wait(1); CancelRoutine(r); Wait(1);", "+a | | -a | .")]
    [InlineData("Routine(r) { Mark(a); } AwaitRoutine(r); CancelRoutine(r); Mark(b);", "+b . -b")]
    [InlineData("If(true) { Mark(a); } If(true) { Routine(r) { If(true) { Mark(b); } { Mark(c); } } BeginRoutine(r); } Mark(d);",
        "+a -a +b -b +c | +d -c . -d")]
    [InlineData("Routine(one) { Mark(a); } Routine(two) { BeginRoutine(one); Mark(b); } BeginRoutine(two); Mark(c);",
        "+a | +b | +c . -c -b -a")]
    public void Scripts(string text, string trace)
    {
        using var log = new LogRecorder();
        Assert.Equal(trace, _run.Trace(text));
        Assert.Empty(log.Lines);
    }

    [Fact]
    public void Every_started_routine_of_a_loop_is_let_go()
    {
        var execution = _run.Begin("Routine(r) { Mark(a); } Loop(true) { &BeginRoutine(r); Wait(1); }");
        _run.Trace(execution, 2000);

        var begun = _run.Words.Events.FindAll(static e => e == "+a").Count;
        Assert.InRange(begun, 500, 2000);
        Assert.Equal(begun, _run.Words.Events.FindAll(static e => e == "-a").Count);
        Assert.InRange(execution.CounterCount, 1, 4);
    }

    [Fact]
    public void Loud_commands_wait_until_they_are_allowed()
    {
        var execution = _run.Begin("{ Mark(a); } Loud(b); Mark(c);");

        execution.Update(Execution.ExecutionFlags.None);
        Assert.Equal(EvaluationStates.Stalled, execution.Update(Execution.ExecutionFlags.None));
        Assert.Equal(["+a", "-a"], _run.Words.Events);

        execution.Update();
        Assert.Equal(["+a", "-a", "+b", "+c"], _run.Words.Events);
    }

    [Fact]
    public void A_failing_command_is_logged_and_passed()
    {
        using var log = new LogRecorder();
        _run.Words.Calls["fault"] = static () => throw new InvalidOperationException("on purpose");

        Assert.Equal("+fault +b . -b -fault -a", _run.Trace("Call(fault) Mark(a); Mark(b);"));
        Assert.Contains(log.Errors, static e => e.StartsWith("Command ScriptingV2.Command failed to evaluate"));
        Assert.Contains(log.Lines, static line => line.Level == LogLevel.Exception && line.Text.Contains("on purpose"));
    }

    [Fact]
    public void An_extern_variable_is_given_by_the_owner()
    {
        var compiler = RoutineCompiler.Initialise(_run.Words);
        compiler.CompileDeclareVariable(Variable.Types.Object, "Mission", true);
        var execution = new Execution(compiler.CompileRoutine(new("Say(Mission);")), _run.Words);
        execution.SetExternVariable("Mission", "harbour");

        Assert.Equal("harbour .", _run.Trace(execution));
    }
}
