using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.ScriptingV2;
using Kelmora.Tests.Bases;
using Kelmora.Tests.Input;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.Missions;

/// <summary>Remarks that soldiers make outside missions. The test's scripts print them to the log.</summary>
public sealed class VoiceTests : IDisposable
{
    private readonly BaseWorld _world = new(BaseSegment.Modes.Activated);
    private readonly DialogueManager _voices;

    public VoiceTests()
    {
        _world.Start();
        _world.Game.Log.Expect("says ");
        _voices = _world.Play.DialogueManager = new SceneObject("Voices", _world.Play.SceneObject).Add(new DialogueManager
        {
            TurretDlgBusy = new BusyReference { Importance = Busy.Id_PreConversation },
        });
        _voices.Initialise(_world.World);
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    // Four turrets of the second level are worth one of the third.
    [InlineData("first", 0)]
    [InlineData("second", 1)]
    [InlineData("third", 1, 1, 1, 1)]
    [InlineData("third", 2)]
    public void When_several_levels_are_reached_at_once_the_last_important_one_is_spoken_of(string said, params int[] levels)
    {
        Author("first: #pragma turret(1)", "second: #pragma turret(2) important", "third: #pragma turret(3) important", "fourth: #pragma turret(9)");
        Put(levels);
        _world.Game.Run(0.5);
        Assert.Equal([said], Said());
        Assert.Equal(Busy.Id_PreConversation, BusyChannel.Default.CurrentBusyId);
        _world.Game.Run(2);
        Assert.Equal((1, 0), (Said().Length, BusyChannel.Default.CurrentBusyId));
    }

    [Fact]
    public void An_important_remark_is_finished_and_any_other_is_interrupted()
    {
        Author("first: #pragma turret(1)", "second: #pragma turret(2) important", "third: #pragma turret(3)");
        Put(0);
        _world.Game.Run(0.2);
        Put(1);
        _world.Game.Run(0.2);
        Put(2);
        _world.Game.Run(0.2);
        Assert.Equal(["first", "second"], Said());
        _world.Game.Run(2);
        Assert.Equal(["first", "second", "third"], Said());

        // Levels that were reached before the game was closed are not spoken of.
        _voices.Initialise(_world.World);
        _voices.NotifyTurretFused(null);
        _world.Game.Run(2);
        Assert.Equal(3, Said().Length);
    }

    /// <summary>A player who fuses at once has few other turrets, and the remark came with one of those.</summary>
    [Fact]
    public void A_remark_is_made_once_when_the_first_turret_of_its_kind_stands()
    {
        Author("second: #pragma turret(2, 1, 1)");
        var turret = _world.Put(_world.Gun, _world.Base);
        turret.SetSelfLevel(1);
        _world.Play.NotifyTurretFused(turret);
        Put();
        _world.Game.Run(1.5);
        Assert.Equal(["second"], Said());
        turret.DestroySelf();
        _voices.Initialise(_world.World);
        Put(1, 1);
        _world.Game.Run(1.5);
        Assert.Equal(["second"], Said());
    }

    /// <summary>A speech box would cover the buttons that the player presses next.</summary>
    [Fact]
    public void Remarks_wait_while_the_player_is_busy_building()
    {
        using var hands = new Hands(_world.Game);
        Author("first: #pragma turret(1)");
        for (var i = 0; i < 3; i++)
        {
            hands.Press(MouseButton.Left);
            _world.Game.Step(2);
            hands.Release(MouseButton.Left);
            if (i == 0)
                Put(0);
            _world.Game.Run(2);
            Assert.Empty(Said());
        }
        _world.Game.Run(1);
        Assert.Equal(["first"], Said());
    }

    [Fact]
    public void Remarks_wait_while_something_more_important_is_shown()
    {
        Author("first: #pragma turret(1)");
        var shown = new Busy(Busy.Id_Conversation);
        _voices.BaseWaveBegin = Channel("who comes");
        _voices.NotifyBaseWaveBegin(_world.Base, 0);
        _voices.NotifyBaseWaveEnd(_world.Base, 0, BattleSystem.Results.Success);
        Put(0);
        _voices.NotifyBaseDeactivated(_world.Base);
        _world.Game.Run(1);
        Assert.Empty(Said());
        shown.Dispose();
        _world.Game.Run(0.5);
        Assert.Equal(["first"], Said());
        _voices.SceneObject.Destroy();
        _world.Game.Step();
        Assert.Equal(0, BusyChannel.Default.CurrentBusyId);
    }

    /// <summary>
    /// A base's own lines come first, then the common ones. Each is said once, and a wave has a line of its own or none.
    /// </summary>
    [Fact]
    public void Events_of_a_base_are_spoken_of_one_after_another()
    {
        _world.Base.Dialogue =
            _world.Base.SceneObject.Add(new BaseDialogue { BaseActivated = Channel("own 1", "own 2"), BaseBeginWave = Channel(null, "wave 2") });
        (_voices.BaseActivated, _voices.BaseWaveBegin) = (Channel("common"), Channel("any wave 1"));
        _voices.BaseWaveEndFailure = new(new DialogueSet(Scripts("never"), new(new Never())), new DialogueSet(Scripts("lost", "lost again")));
        _voices.BaseDeactivated = Channel("a lamp elsewhere");

        foreach (var (tell, said) in ((Action, string[])[])
        [
            (() => _voices.NotifyBaseActivated(_world.Base), ["own 1"]),
            (() => _voices.NotifyBaseActivated(_world.Base), ["own 2"]),
            (() => _voices.NotifyBaseActivated(_world.Base), ["common"]),
            (() => _voices.NotifyBaseActivated(_world.Base), []),
            (() => _voices.NotifyBaseWaveBegin(_world.Base, 1), ["wave 2"]),
            (() => _voices.NotifyBaseWaveBegin(_world.Base, 1), []),
            (() => _voices.NotifyBaseWaveBegin(_world.Base, 0), ["any wave 1"]),
            (() => _voices.NotifyBaseWaveEnd(_world.Base, 0, BattleSystem.Results.Failure), ["lost"]),
            (() => _voices.NotifyBaseWaveEnd(_world.Base, 0, BattleSystem.Results.Success), []),
            (() => { _voices.NotifyBaseWaveEnd(_world.Base, 1, BattleSystem.Results.Failure); _voices.NotifyBaseDeactivated(_world.Base); }, ["lost again"]),
        ])
            ExpectSaid(tell, said);
    }

    /// <summary>Otherwise the line would be about a lamp that never burned, or about another one.</summary>
    [Fact]
    public void That_a_lamp_burns_again_is_an_answer_to_the_news_that_it_went_out()
    {
        (_voices.BaseDeactivated, _voices.BaseReactivated) = (Channel("out"), Channel("burns again", "burns for ever"));
        ExpectSaid(() => _voices.NotifyBaseReactivated(_world.Base));
        ExpectSaid(() => _voices.NotifyBaseDeactivated(_world.Base), "out");
        ExpectSaid(() => _voices.NotifyBaseReactivated(_world.Base), "burns again");
        ExpectSaid(() => _voices.NotifyBaseReactivated(_world.Base));
    }

    private void ExpectSaid(Action tell, params string[] said)
    {
        _world.Game.Log.Clear();
        tell();
        _world.Game.Run(1.5);
        Assert.Equal(said, Said());
    }

    private static DialogueChannel Channel(params string?[] lines) => new(new DialogueSet(Scripts(lines)));

    private static RoutineReference[] Scripts(params string?[] lines) => Array.ConvertAll(lines, line =>
    {
        if (line is not null)
            Texts.Add($"en/{line}", $"Print(\"says {line}\"); Wait(1);");
        return new RoutineReference(line);
    });

    private void Author(params string[] remarks)
    {
        _voices.TurretDialogue = Array.ConvertAll(remarks, remark =>
        {
            var (name, needs) = (remark[..remark.IndexOf(':')], remark[(remark.IndexOf(':') + 2)..]);
            Texts.Add($"en/{name}", $"{needs}\nPrint(\"says {name}\"); Wait(1);");
            return new RoutineReference(name);
        });
        var compiler = new TurretLevelDialogueCompiler(_voices);
        _voices.TurretMeta = Array.ConvertAll(_voices.TurretDialogue, remark =>
        {
            compiler.Compile(remark);
            return compiler.Requirements;
        });
        _voices.Initialise(_world.World);
    }

    /// <summary>Adds turrets of these levels on the scale that all kinds share.</summary>
    private void Put(params int[] levels)
    {
        foreach (var level in levels)
            _world.Put(level < 2 ? _world.Gun : _world.Cannon, _world.Base).SetSelfLevel(level % 2);
        _world.Play.NotifyTurretCreated(null);
    }

    private string[] Said() => [.. _world.Game.Log.Lines.Where(line => line.Text.StartsWith("says ")).Select(line => line.Text[5..])];

    private sealed class Never : WorldCondition
    {
        protected override void BindListener(bool enable) { }
    }
}
