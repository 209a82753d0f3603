using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Tests.Game;
using Kelmora.Tests.Input;

namespace Kelmora.Tests.Hud;

/// <summary>The player presses calls for help in haste.</summary>
public sealed class CallHandsTests : PlayedGame
{
    /// <summary>What lies beside the call can be pressed at once, and what lay under it after a short pause.</summary>
    [Theory]
    [InlineData(60, 0)]
    [InlineData(0, 0.5)]
    public void Quick_presses_after_a_call_is_answered_do_not_send_the_squad_away(float beside, double pause)
    {
        var calls = CallForHelp();
        Play.Squad!.ClearTasks();
        var screen = Hands.PlaceOf(calls.SceneObject.GetBelow<Button>()!);
        for (var press = 0; press < 12; press++)
            Hands.ClickAt(screen, press < 8 ? 0.25 : 0.4);
        Assert.Empty(Play.Squad.Tasks);
        Game.Run(pause);
        Hands.ClickAt(screen + new Vector2(beside, 0), 0.1);
        Assert.NotEmpty(Play.Squad.Tasks);
        Play.Squad.ClearTasks();
        Game.Run(1.4);
        Assert.Null(calls.SceneObject.GetBelow<Button>());
        Hands.ClickAt(screen);
        Assert.NotEmpty(Play.Squad.Tasks);
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.3)]
    public void Quick_presses_after_a_call_is_answered_soon_skip_the_next_line(double between)
    {
        var calls = CallForHelp();
        var screen = Hands.PlaceOf(calls.SceneObject.GetBelow<Button>()!);
        while (calls.SceneObject.GetBelow<Button>() is not null)
            Hands.ClickAt(screen, between);
        var line = Hud.DialogueUI!.ResolveObject()!.BeginDialogue(new(null, "Scout", "Thanks. Mind the step."))!;
        for (var seconds = 0d; seconds < 3; seconds += between)
            Hands.ClickAt(screen, between);
        Assert.False(line.IsActive);
    }

    [Fact]
    public void A_call_for_help_goes_with_the_one_who_pulled()
    {
        AuthoredGame.LightFirstBase();
        AuthoredGame.LeaveBeach();
        Begin("wheel");
        var boxes = Array.ConvertAll(["Box1", "Box2"], static name => Scenes.FindObject(name)!.Get<MonoEntity>()!);
        Play.Squad!.WarpToPosition(boxes[0].Position);
        Hud.BeginViewSquad(Play.Squad);
        Game.Run(1);
        foreach (var box in boxes)
        {
            Hud.GameDispatcher!.EntityOrder!.IssueCommandForEntity(box);
            Game.Run(0.5);
            Assert.Equal(box == boxes[0], Hud.ExplorePanel!.ResolveObject()!.SceneObject.GetBelow<UIQTE>() is not null);
        }
    }

    private UIQTEManager CallForHelp()
    {
        AuthoredGame.LightFirstBase();
        AuthoredGame.LeaveBeach();
        Game.Run(5);
        var calls = Hud.ExplorePanel!.ResolveObject()!.SceneObject.GetBelow<UIQTEManager>()!;
        calls.RegisterEvent(new Call(calls), Play.Squad!.Soldiers[0], true);
        Game.Run(0.5);
        return calls;
    }

    private sealed class Call(UIQTEManager calls) : IQuickTimeEvent
    {
        public void NotifyAction(MonoEntity source) => calls.RegisterEvent(this, source, false);
    }

    [Fact]
    public void A_call_keeps_its_place_while_the_hand_is_on_it()
    {
        var attacked = Play.World!.BaseSegmentSystem!.BaseSegments.Where(segment => segment.Fences.Count > 0).Take(2).ToArray();
        foreach (var segment in attacked)
        {
            segment.SetMode(BaseSegment.Modes.Activated);
            segment.SetLevel(1);
            segment.Activators[0].Construction.ForceBuildPoints();
            segment.Activators[0].TakeDamage(1, 0);
        }
        Hud.BeginViewSegment(Shore);
        Game.Run(0.5);
        var calls = new List<UINotificationItem>();
        Hud.CommonView!.GetBelow(calls);
        Assert.Equal(attacked, calls.ConvertAll(call => call.Item));
        var place = Hands.PlaceOf(calls[1]);

        Hands.MoveMouse(place);
        Game.Run(0.2);
        attacked[0].Activators[0].Construction.ForceBuildPoints();
        Game.Run(0.5);
        Hands.ClickAt(place);
        Assert.Same(attacked[1], Hud.ActiveSegment);
        Hands.MoveMouse(default);
        Game.Run(0.5);
        calls.Clear();
        Hud.CommonView.GetBelow(calls);
        Assert.Equal(attacked.Where(UIBaseAlarm.ComputeShouldDisplayFor), calls.ConvertAll(call => call.Item));
    }
}
