using Kelmora.Tests.Game;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.WorldLogic;

public sealed class ProgressionTests
{
    private sealed class Target : Component, IProgressionTarget, IProgressionMessages
    {
        public readonly List<string> Heard = [];

        public void SetProgressionValue(WorldProgression progression, bool enabled) => Heard.Add($"{progression.Counter}:{enabled}");

        public bool Receive(string message, bool isOn)
        {
            Heard.Add($"{message}:{isOn}");
            return message == "Open";
        }
    }

    private sealed class Switch : WorldCondition
    {
        public bool IsOn;

        public override Result GetResult(World world) => IsOn;

        protected override void BindListener(bool enable) { }
    }

    [Fact]
    public void Each_target_is_told_once_when_it_is_reached_and_once_when_it_is_left_even_after_a_reload()
    {
        using var game = new GameWorld();
        var switches = new Switch[4];
        Target target = null!;
        SceneObject bridge = null!;
        WorldProgression progression = null!;
        Texts.Add("en/game/second", "Print(\"second state\");");
        game.Extend = world =>
        {
            target = new SceneObject("Target", world.SceneObject).Add<Target>();
            bridge = new SceneObject("Bridge", world.SceneObject);
            var states = new WorldProgression.StateData[4];
            for (var i = 0; i < 4; i++)
                states[i].Condition = switches[i] = new();
            states[1].Script = new("game/second");
            progression = (WorldProgression)new SceneObject("Lamps", world.SceneObject).Add(new WorldProgression
            {
                ForceInvoke = true,
                States = states,
                EnabledStates = [new(new(target.SceneObject, "-callback-"), (1, 3)), new(new(target.SceneObject, "Open"), (2, 2)), new(new(bridge), (1, 99))],
            });
            world.Progression = [progression];
        };
        game.Log.Expect("second state");
        game.Start();
        Assert.False(bridge.Active);
        Assert.Equal(["0:False", "Open:False"], Take());

        switches[0].IsOn = true;
        game.Step(3);
        Assert.Equal((1, true), (progression.Counter, bridge.Active));
        Assert.Equal(["1:True"], Take());
        Assert.Single(game.Log.Errors, error => error.Contains("second state"));

        switches[1].IsOn = switches[2].IsOn = switches[3].IsOn = true;
        game.Step(5);
        Assert.Equal(["Open:True", "Open:False", "4:False"], Take());

        game.Game.SaveGame();
        game.Start();
        Assert.Equal((4, true), (progression.Counter, bridge.Active));
        Assert.Equal(["0:False", "Open:False"], Take());

        string[] Take()
        {
            string[] heard = [.. target.Heard];
            target.Heard.Clear();
            return heard;
        }
    }
}
