using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Kelmora.Tests.Game;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.WorldLogic;

public sealed class GameWordTests
{
    /// <summary>The words of the language and those of the game, as mission scripts have them.</summary>
    private sealed class Words : IInstructionCompiler, IExecutionContext
    {
        private static readonly Scripting Game = new();

        public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler) =>
            DefaultInstructions.Default.Compile(ref parser, compiler) is { IsValid: true } known ? known : Game.Compile(ref parser, compiler);
    }

    private static Execution Begin(string text) => new(RoutineCompiler.Compile(text, new Words()), new Words());

    [Fact]
    public void A_countdown_runs_only_while_it_is_requested_and_never_twice_as_fast()
    {
        using var game = new GameWorld();
        game.Start();
        var script = Begin("object t = CreateTimer(2); Wait(1); { RunTimer(t); RunTimer(t); Loop(!GetIsTimerComplete(t)) { Wait(0); } } Return;");
        var start = Clock.Now;
        script.Update();
        game.RunUntil(() =>
        {
            script.Update();
            return script.GetIsComplete();
        });
        Assert.Equal(3, Clock.Now - start, 0.1);
        script.ForceEnd();
    }

    [Fact]
    public void A_script_waits_for_more_important_things()
    {
        using var game = new GameWorld();
        game.Start();
        BusyChannel.Default.Register(120, true);
        var script = Begin("WaitForBusy(); Wait(0);");
        script.Update();
        game.Step();
        script.Update();
        Assert.False(script.GetIsComplete());
        BusyChannel.Default.Register(120, false);
        script.Update();
        game.Step();
        script.Update();
        Assert.True(script.GetIsComplete());
    }

    [Theory]
    [InlineData("Dialogue(\"Scout\", \"Land.\");", 255)]
    [InlineData("Dialogue(text: \"Land.\", title: \"Scout\", flags: SourceFacing | TargetFacing);", 3)]
    [InlineData("Dialogue(\"Scout\", \"Land.\", \"and more\", flags: None);", 0)]
    public void A_line_can_be_written_in_several_ways(string text, int flags)
    {
        using var game = new GameWorld();
        var routine = RoutineCompiler.Compile(text, new Words())!;
        var line = Assert.Single(routine.Values.OfType<Scripting.ShowDialogue>());
        Assert.Equal(flags, (int)line.Flags);
    }

    [Fact]
    public void A_line_that_ends_before_it_could_be_shown_is_never_said()
    {
        using var game = new AuthoredGame();
        game.Start();
        var panel = AuthoredGame.Game.PlayUI!.DialogueUI!;
        var script = Begin("{ Dialogue(\"Nobody\", \"Unheard.\"); } Wait(9);");
        script.Update();
        script.ForceEnd();
        game.Step(30);
        Assert.DoesNotContain(panel.Instance!.Instances, line => line.Parameters.Text == "Unheard." && line.IsActive);

        script = Begin("Dialogue(\"Somebody\", \"Heard.\"); Wait(9);");
        script.Update();
        game.Step(30);
        var said = Assert.Single(panel.Instance!.Instances, line => line.Parameters.Text == "Heard.");
        Assert.True(said.IsActive);
        script.ForceEnd();
        Assert.False(said.IsActive);
    }
}
