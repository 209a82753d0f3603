using Kelmora.ScriptingV2;

namespace Kelmora.Tests.ScriptingV2;

public sealed class ScriptValueTests
{
    [Theory]
    [InlineData("1 + 2 * 3", "7")]
    [InlineData("10 - 2 - 3", "5")]
    [InlineData("7 / 2", "3")]
    [InlineData("-7 / 2", "-3")]
    [InlineData("7 / 0", "0")]
    [InlineData("7.0 / 2", "3.5")]
    [InlineData("1 + true", "2")]
    [InlineData("5.", "5")]
    [InlineData("\"a\" + 1", "a1")]
    [InlineData("\"x\" + null", "xnull")]
    [InlineData("\"  a\\nb\\\"\"", "a\nb\"")]
    [InlineData("2000000000 > -2000000000", "True")]
    [InlineData("null == 0", "True")]
    [InlineData("null == false", "True")]
    [InlineData("null == \"a\"", "False")]
    [InlineData("\"a\" == null", "False")]
    [InlineData("\"abc\" < \"abd\"", "True")]
    [InlineData("\"10\" == 10", "True")]
    [InlineData("1 && 1", "True")]
    [InlineData("true || true && false", "False")]
    [InlineData("!false && 1 < 2", "True")]
    [InlineData("1 <= 1 /* and */ && 2 >= 3 // no", "False")]
    public void Expressions(string expression, string value)
    {
        using var run = new ScriptRun();
        using var log = new LogRecorder();
        Assert.Equal($"{value} .", run.Trace($"Say({expression}\n);"));
        Assert.Empty(log.Lines);
    }

    [Theory]
    [InlineData("int x = 2.9;", "2")]
    [InlineData("int x = 1 + 2.5;", "3")]
    [InlineData("float x = 3; x = x / 2;", "1.5")]
    [InlineData("string x = \"a\" + 5;", "a5")]
    [InlineData("object x = 5;", "null")]
    [InlineData("int x = 1; int x = 2;", "1")]
    [InlineData("int x = 0; If(1) x = 1;", "0")]
    public void Variables(string text, string value)
    {
        using var run = new ScriptRun();
        Assert.Equal($"{value} .", run.Trace($"{text} Say(x);"));
    }

    [Fact]
    public void A_partial_truth_is_a_number_on_its_way_to_true()
    {
        var partial = EvalVariable.IntlCreate(new PartialBool { Value = 200 });

        Assert.True(partial.Convert(out bool isTrue));
        Assert.False(isTrue);
        Assert.True(partial.Convert(out double progress));
        Assert.Equal(0.784, progress, 3);
    }

    [Fact]
    public void A_handle_sees_the_value_that_took_its_place()
    {
        EvalVariable first = 1;
        for (var i = 2; i <= UntypedVariablePool.PoolSize + 1; i++)
            EvalVariable.IntlCreate(i);

        Assert.Equal(UntypedVariablePool.PoolSize + 1, first.Get<int>());
    }

    [Fact]
    public void Objects_convert_only_to_what_they_are()
    {
        var value = EvalVariable.CreateAny(new List<int>());

        Assert.NotNull(value.ConvertTo<IReadOnlyList<int>>());
        Assert.Throws<InvalidCastException>(() => value.ConvertTo<LogRecorder>());
        Assert.Null(value.Get<LogRecorder>());
        Assert.Null(EvalVariable.CreateAny(null).ConvertTo<LogRecorder>());
        Assert.Null(((EvalVariable)5).ConvertTo<LogRecorder>());
    }

    [Fact]
    public void Jobs_are_found_by_ids_that_no_empty_slot_holds()
    {
        var id = ExecutionJobPool.RequireNewJob("first");
        var copy = id;
        var untouched = 0;

        Assert.Null(ExecutionJobPool.ReturnJob<string>(ref untouched));
        Assert.Equal("first", ExecutionJobPool.GetJob<string>(id));
        Assert.Equal("first", ExecutionJobPool.ReturnJob<string>(ref id));
        Assert.Equal(-1, id);

        Assert.Null(ExecutionJobPool.ReturnJob<string>(ref copy));
        Assert.NotEqual(ExecutionJobPool.RequireNewJob("a"), ExecutionJobPool.RequireNewJob("b"));
    }
}
