namespace Kelmora.Tests.ScriptingV2;

/// <summary>Scripts that begin, end and restart scripts from inside their own commands.</summary>
public sealed class NestedScriptTests : IDisposable
{
    private readonly ScriptRun _run = new();
    private readonly LogRecorder _log = new();

    public void Dispose()
    {
        _run.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_script_is_part_of_the_one_that_begins_it()
    {
        Texts.Add("en/test/inner", "Mark(b); Wait(2); Mark(c);");

        Assert.Equal("+a +b | | +c -c -b +d . -d -a", _run.Trace("Mark(a); { BeginScript(test/inner); } Mark(d);"));
        Assert.Empty(_log.Lines);
    }

    [Fact]
    public void Leaving_the_block_ends_the_inner_script()
    {
        Texts.Add("en/test/inner", "Mark(b); Wait(9);");

        Assert.Equal("+b | | -b +a . -a", _run.Trace("When(Time < 2) { BeginScript(test/inner); } Mark(a);"));
    }

    [Fact]
    public void A_missing_script_is_reported_and_not_waited_for()
    {
        Assert.Equal("+a . -a", _run.Trace("BeginScript(../secrets); Mark(a);"));
        Assert.Equal(["Could not find ../secrets"], _log.Errors);
    }

    [Fact]
    public void A_script_may_end_itself()
    {
        var execution = _run.Begin("Mark(a); If(true) { Mark(b) Call(end) Mark(c); } Mark(d);");
        _run.Words.Calls["end"] = execution.ForceEnd;

        execution.Update();
        execution.Update();

        Assert.True(execution.GetIsComplete());
        Assert.Equal("+a +b +end -b -end -c -a", string.Join(' ', _run.Words.Events));
        Assert.Empty(_log.Lines);
    }

    [Fact]
    public void A_script_may_be_ended_from_its_routine()
    {
        var execution = _run.Begin("Routine(r) { Mark(b); Call(end); Mark(c); } Mark(a); BeginRoutine(r); Mark(d);");
        _run.Words.Calls["end"] = execution.ForceEnd;

        execution.Update();
        execution.Update();

        Assert.Equal("+a +b +end -a -end -b", string.Join(' ', _run.Words.Events));
    }

    [Fact]
    public void A_script_may_restart_itself()
    {
        const string text = "Mark(a); Call(restart) Mark(b); Wait(9);";
        var restarts = 0;
        var execution = _run.Begin(text);
        _run.Words.Calls["restart"] = () =>
        {
            if (restarts++ > 0)
                return;
            execution.ForceEnd();
            execution = _run.Begin(text);
            execution.Update();
        };

        execution.Update();

        Assert.Equal("+a +restart -restart -b -a +a +restart +b", string.Join(' ', _run.Words.Events));
        Assert.False(execution.GetIsComplete());
        Assert.Empty(_log.Lines);
    }

    [Fact]
    public void Values_of_the_outer_command_survive_the_inner_script()
    {
        Texts.Add("en/test/busy", string.Concat(System.Linq.Enumerable.Repeat("Say(5 + 6 * 7 - 8);", 20)));
        _run.Words.Calls["busy"] = () => _run.Begin("BeginScript(test/busy);").Update();

        _run.Trace("Say(100 + Ask(busy));");

        Assert.Equal("101", _run.Words.Events[^2]);
        Assert.Empty(_log.Lines);
    }

    [Theory]
    [InlineData("BeginScript(test/self); Mark(a);")]
    [InlineData("BeginScript(test/self); BeginScript(test/self); Loop(true) { BeginScript(test/self); }")]
    public void A_script_that_begins_itself_is_cut(string text)
    {
        Texts.Add("en/test/self", text);

        _run.Trace("Mark(first); BeginScript(test/self); Mark(last);", 3);

        Assert.Equal(["+first", "+last"], _run.Words.Events.FindAll(static e => e is "+first" or "+last"));
        Assert.Contains(_log.Errors, static e => e.StartsWith("Scripts begin each other without an end"));
        Assert.InRange(_log.Errors.Count, 1, 10);
    }
}
