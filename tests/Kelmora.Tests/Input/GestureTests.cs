using Kelmora.Engine.Devices;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Tests.Input;

public class GestureTests
{
    public enum By { Left, Right, Finger }

    [Theory]
    [InlineData(By.Left, "Bell", "rung")]
    [InlineData(By.Left, "House", "selected")]
    [InlineData(By.Left, "Chest", "TaskInteract")]
    [InlineData(By.Left, "Door", "TaskInteract")]
    [InlineData(By.Left, "Foe", "TaskSoldierAttackEntity")]
    [InlineData(By.Left, "Sleeper", "TaskSoldierAttackById")]
    [InlineData(By.Left, "nothing", "TaskSoldierAttackMove")]
    [InlineData(By.Right, "nothing", "TaskSoldierAttackMove")]
    [InlineData(By.Right, "House", "TaskSoldierAttackMove")]
    [InlineData(By.Right, "Door", "TaskInteract")]
    [InlineData(By.Right, "Foe", "TaskSoldierAttackEntity")]
    [InlineData(By.Right, "Sleeper", "TaskSoldierAttackById")]
    [InlineData(By.Finger, "Bell", "rung")]
    [InlineData(By.Finger, "House", "selected")]
    [InlineData(By.Finger, "Door", "TaskInteract")]
    [InlineData(By.Finger, "Foe", "TaskSoldierAttackEntity")]
    [InlineData(By.Finger, "nothing", "TaskSoldierAttackMove")]
    public void A_short_press_has_the_effect_that_suits_the_thing(By hand, string thing, string expected)
    {
        using var world = new TouchedWorld();
        var before = world.Add(-40, 0, new House());
        world.Selection.SelectEntity(before, false);
        var target = thing switch
        {
            "Bell" => world.Add(20, 10, new Bell()),
            "House" => world.Add(20, 10, new House()),
            "Chest" => world.Add(20, 10, new Chest()),
            "Door" => world.Add(20, 10, new Door()),
            "Foe" => world.Add(20, 10, new Foe()),
            _ => (MonoEntity?)null,
        };
        if (thing == "Sleeper")
            world.Squad.AddSleeper(20, 10);

        if (hand == By.Finger)
            world.Tap(20, 10);
        else
            world.Click(hand == By.Left ? MouseButton.Left : MouseButton.Right, 20, 10);

        var task = world.Squad.Squad.Tasks is [var first, ..] ? first.GetType().Name : "";
        var did = target is Bell { Rings: 1 } ? "rung" : target is House && world.Selection.GetHeroEntity() == target ? "selected" : task;
        Assert.Equal(expected, did);
        // An earlier selection stays, unless the press was meant for the ground or for another thing.
        Assert.Equal(thing is "Bell" or "Chest" || hand == By.Right, world.Selection.ContainsItem(before));
        Assert.Empty(world.Squad.Game.Log.Errors);
    }

    [Fact]
    public void A_touch_that_the_system_cancels_is_no_tap()
    {
        using var world = new TouchedWorld();
        var bell = world.Add(20, 10, new Bell());
        foreach (var x in (ReadOnlySpan<float>)[20, -20])
        {
            world.Device.TouchDown(0, TouchedWorld.ToScreen(x, 10));
            world.Step(4);
            world.Device.TouchCancel(0);
            world.Step(4);
        }
        Assert.Equal((0, 0), (bell.Rings, world.Squad.Squad.Tasks.Count));
        world.Tap(20, 10);
        Assert.Equal(1, bell.Rings);
    }

    [Theory]
    [InlineData(InputDevice.FallbackDotsPerInch, 0)]
    [InlineData(264, 1)]
    public void The_same_pixels_are_a_pull_on_an_ordinary_screen_and_a_tap_on_a_dense_one(float dotsPerInch, int tasks)
    {
        using var world = new TouchedWorld();
        world.Device.DotsPerInch = dotsPerInch;
        world.Device.TouchDown(0, TouchedWorld.ToScreen(20, 10));
        world.Step(2);
        world.Device.TouchMove(0, TouchedWorld.ToScreen(27, 10));
        world.Step();
        world.Device.TouchUp(0, TouchedWorld.ToScreen(27, 10));
        world.Step(3);
        Assert.Equal(tasks, world.Squad.Squad.Tasks.Count);
    }

    /// <summary>The view still moves while the button is pressed.</summary>
    [Theory]
    [InlineData(MouseButton.Left, "Foe", "TaskSoldierAttackEntity")]
    [InlineData(MouseButton.Left, "Sleeper", "TaskSoldierAttackById")]
    [InlineData(MouseButton.Right, "Foe", "TaskSoldierAttackEntity")]
    [InlineData(MouseButton.Right, "Sleeper", "TaskSoldierAttackById")]
    public void An_enemy_is_pressed_where_he_was_seen(MouseButton button, string thing, string expected)
    {
        using var world = new TouchedWorld();
        if (thing == "Foe")
            world.Add(20, 10, new Foe());
        else
            world.Squad.AddSleeper(20, 10);
        world.MoveTo(20, 10);
        world.Step(30);
        CameraManager.FindMainCamera()!.Transform.Position += new Vector3(10, 0, 0);
        world.Click(button, 20, 10);
        Assert.Equal(expected, Assert.Single(world.Squad.Squad.Tasks).GetType().Name);
    }

    /// <summary>The view moves along with the squad. Some players press sooner than others.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(11)]
    public void In_a_moving_view_a_thing_is_pressed_wherever_it_was_a_moment_ago(int frames)
    {
        using var world = new TouchedWorld();
        var (foe, view) = (world.Add(20, 10, new Foe()), CameraManager.FindMainCamera()!);
        Glide(20);
        world.Device.MoveMouse(view.WorldToScreen(foe.Position).AsVector2());
        Glide(frames);
        world.Device.Press(MouseButton.Left);
        Glide(2);
        world.Device.Release(MouseButton.Left);
        Glide(2);
        Assert.IsType<TaskSoldierAttackEntity>(Assert.Single(world.Squad.Squad.Tasks));

        void Glide(int steps)
        {
            for (; steps > 0; steps--, world.Step())
                view.Transform.Position += new Vector3(2, 0, 0);
        }
    }

    [Fact]
    public void A_press_in_a_base_does_not_send_the_squad_anywhere()
    {
        using var world = new TouchedWorld();
        world.Page.View(UIPlay.ViewModes.Base);
        world.Add(20, 10, new Door());
        world.Click(MouseButton.Right, 20, 10);
        world.Click(MouseButton.Right, 40, 10);
        world.Click(MouseButton.Left, 40, 10);
        Assert.Empty(world.Squad.Squad.Tasks);
    }

    [Fact]
    public void A_held_press_leads_the_squad_along()
    {
        using var world = new TouchedWorld();
        world.MoveTo(20, 10);
        world.Press(MouseButton.Right);
        world.MoveTo(30, -10);
        world.Step();
        var move = Assert.IsAssignableFrom<TaskMove>(Assert.Single(world.Squad.Squad.Tasks));
        Expect.Less(Vector3.Distance(move.Location, world.Middle + new Vector3(30, 0, -10)), 0.5f);
        world.Release(MouseButton.Right);
        world.MoveTo(0, 0);
        Assert.Same(move, Assert.Single(world.Squad.Squad.Tasks));
        Expect.Less(Vector3.Distance(move.Location, world.Middle + new Vector3(30, 0, -10)), 0.5f);
    }

    public enum Ends { Dropped, OnGround, RightButton, Escape, FocusLost, Destroyed }

    [Theory]
    [InlineData(Ends.Dropped)]
    [InlineData(Ends.OnGround)]
    [InlineData(Ends.RightButton)]
    [InlineData(Ends.Escape)]
    [InlineData(Ends.FocusLost)]
    [InlineData(Ends.Destroyed)]
    public void A_carried_thing_is_dropped_once_or_not_at_all(Ends end)
    {
        using var world = new TouchedWorld();
        var shelf = world.Add(40, 10, new Shelf());
        var toy = world.Add(0, 10, new Toy { Shelf = shelf });
        world.MoveTo(0, 10);
        world.Press(MouseButton.Left);
        Assert.Empty(toy.Events);
        world.MoveTo(20, 10);
        world.Step();
        Assert.Equal(["picked up"], toy.Events);
        Assert.Equal(PulseModes.Available, shelf.Pulse);
        world.MoveTo(40, 10);
        world.Step(5);
        Assert.Equal(PulseModes.Selected, shelf.Pulse);
        Expect.Less(Vector3.Distance(toy.Position, world.Middle + new Vector3(40, 0, 10)), 5);

        switch (end)
        {
            case Ends.OnGround: world.MoveTo(-30, -20); break;
            case Ends.RightButton: world.Press(MouseButton.Right); break;
            case Ends.Escape: world.Device.Press(Key.Escape); world.Step(2); break;
            case Ends.FocusLost: world.Device.Focus(false); FrameLoop.TellFocus(false); world.Step(2); break;
            case Ends.Destroyed: toy.DestroySelf(); world.Step(2); break;
        }
        world.Device.Release(MouseButton.Left);
        world.Step(3);

        string[] expected = end == Ends.Destroyed ? ["picked up"] : ["picked up", end == Ends.Dropped ? "put on Shelf" : "let go"];
        Assert.Equal(expected, toy.Events);
        Assert.Equal(PulseModes.None, shelf.Pulse);
        Assert.Empty(world.Hands.EntityDrag!.Instances);
        Assert.Empty(world.Squad.Squad.Tasks);
        Assert.Empty(world.Squad.Game.Log.Errors);
    }

    private sealed class Bell : MonoEntity, IEntityTappable
    {
        public int Rings { get; private set; }
        public void NotifyTapped(UXEntityTapInteraction interaction, Performance performance) => Rings++;
    }

    private sealed class House : MonoEntity, IEntitySelectable
    {
        public bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => true;
    }

    private class Door : MonoEntity, IInteractable
    {
        public Vector3 GetInteractPosition(MonoEntity? source) => Position;
        public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }
    }

    private sealed class Chest : Door, IEntityOrderOnClick;

    private sealed class Foe : MonoEntity, IEntityDamageable
    {
        public void IssueDamage(in DamageEvent damage) { }
    }

    private sealed class Shelf : MonoEntity, IEntityPulseEffect
    {
        public PulseModes Pulse { get; private set; }
        public void SetPulseEffect(PulseModes mode) => Pulse = mode;
    }

    private sealed class Toy : MonoEntity, IEntityDraggable, IEntityInteractor, IEntitySelectable
    {
        public List<string> Events { get; } = [];
        public required Shelf Shelf { get; init; }

        public bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance) => true;

        public void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable) =>
            Events.Add(enable ? "picked up" : interaction.GetInstanceData(performance)?.Target is { } target ? $"put on {target.Name}" : "let go");

        public bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => true;

        public EntityFilter GetInteractableFilter() => new Shelves(Shelf);

        private sealed class Shelves(Shelf shelf) : EntityFilter
        {
            public override void GetAllInRange(Vector3 pos, float radius, List<MonoEntity> entities)
            {
                if (Vector3.Distance(shelf.Position, pos) < radius)
                    entities.Add(shelf);
            }
        }
    }
}
