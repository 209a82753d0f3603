using Kelmora.ScriptingV2;

namespace Kelmora.Tests.ScriptingV2;

public sealed class CompileErrorTests
{
    [Theory]
    [InlineData("Mark(a);\n  Bogus(1); Mark(b);", "(2,3): Failed to parse command Bogus(1); Mark(b);")]
    [InlineData("Mark(a);; Mark(b);", "(1,9): Failed to parse command ; Mark(b);")]
    [InlineData("int x = 5; x;", "(1,13): Unknown variable declaration")]
    [InlineData("int = 5;", "(1,1): A variable needs a name")]
    [InlineData("int x = - 3;", "(1,9): Failed to parse term - 3;")]
    [InlineData("int x = 1 2;", "(1,11): Failed to find operator at 2;")]
    [InlineData("int x = ;", "(1,9): Failed to parse term ;")]
    [InlineData("int x = 1 +", "(1,12): An operator has nothing behind it")]
    [InlineData("Wait();", "(1,6): Waiter takes 1 values, not 0")]
    [InlineData("BeginRoutine(r);", "(1,14): There is no routine r before this")]
    [InlineData("Loop(true) { }\ncancel { }", "(2,8): \"cancel\" cannot follow Loop")]
    [InlineData("If(true) { Mark(a);", "(1,10): The block is never closed")]
    [InlineData("If(true) Mark(a; b);", "(1,10): A bracket is closed only outside its block")]
    [InlineData("Say(\"open", "Could not close brackets for Say at \"open")]
    public void A_mistake_is_reported_with_its_place(string text, string error)
    {
        using var log = new LogRecorder();
        using var run = new ScriptRun();
        RoutineCompiler.Compile(text, run.Words, "test/script");

        Assert.Equal(error.StartsWith('(') ? "test/script" + error : error, log.Errors[0]);
    }

    [Theory]
    [InlineData("Mark(a);\nSay(Time", 1)]
    [InlineData("Mark(a);\nSay(Time)", 0)]
    public void A_bracket_that_is_never_closed_is_reported_with_its_place(string text, int mistakes)
    {
        using var log = new LogRecorder();
        using var run = new ScriptRun();
        RoutineCompiler.Compile(text, run.Words, "test/script");

        Assert.Equal(mistakes, System.Linq.Enumerable.Count(log.Errors, static e => e == "test/script(2,1): A bracket is never closed"));
    }

    [Fact]
    public void The_commands_before_a_mistake_still_work()
    {
        using var run = new ScriptRun();
        Assert.Equal("+a +b . -b -a", run.Trace("Mark(a); Mark(b); Bogus(); Mark(c);"));
    }

    [Theory]
    [InlineData("intensity = 2;", "\"int\" is taken from the beginning of \"intensity\"")]
    [InlineData("Timer(5);", "\"Time\" is taken from the beginning of \"Timer\"")]
    [InlineData("Say(trueValue);", "\"true\" is taken from the beginning of \"trueValue\"")]
    public void A_keyword_that_takes_the_beginning_of_a_word_gives_a_warning(string text, string warning)
    {
        using var log = new LogRecorder();
        log.Expect("Failed to ");
        using var run = new ScriptRun();
        RoutineCompiler.Compile(text, run.Words);

        Assert.Equal(LogLevel.Warning, log.Lines[0].Level);
        Assert.EndsWith(warning, log.Lines[0].Text);
    }

    [Fact]
    public void A_word_that_fails_to_compile_takes_only_its_script_with_it()
    {
        using var log = new LogRecorder();
        Assert.Null(RoutineCompiler.Compile("Mark(a);", new FaultyWords(), "test/script"));
        Assert.Equal("test/script(1,1): on purpose", log.Errors[0]);
    }

    private sealed class FaultyWords : IInstructionCompiler
    {
        public CompileResult Compile(ref Kelmora.Foundation.TextParser parser, RoutineCompiler compiler) =>
            throw new NotImplementedException("on purpose");
    }
}
