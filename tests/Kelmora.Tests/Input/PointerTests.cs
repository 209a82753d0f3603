/*
 * Checks how the input surface turns raw device events into gestures. The tests queue touches,
 * buttons and moves on the device, let frames pass with Step, and read the resulting Performance
 * from a dispatcher that Listen attaches to the surface. Frames matter throughout: states such as
 * Down and Released belong to single frames, so the number of steps before an assertion is part of
 * what is tested. The last test needs no world and drives a Performance directly with a Recorder.
 */
using Kelmora.Engine.Devices;
using Kelmora.Input;
using StateMask = Kelmora.Input.Performance.StateMask;

namespace Kelmora.Tests.Input;

public class PointerTests
{
    [Fact]
    public void Fingers_make_one_gesture_and_count_for_a_frame_after_they_left()
    {
        using var world = new HandsWorld();
        var gestures = Listen(world);
        world.Device.TouchDown(71, new(100, 100));
        world.Device.TouchDown(72, new(300, 200));
        world.Step();

        // Both fingers feed one gesture, whose position is their centre: (100 + 300) / 2 = 200 and
        // (100 + 200) / 2 = 150.
        var gesture = Assert.Single(gestures.Performances);
        Assert.Equal(2, gesture.DownCount);
        Assert.Equal(new Vector2(200, 150), gesture.PositionCurrent);
        Assert.True(gesture.OnState(0, PointerStates.Down));

        world.Device.TouchUp(72, new(300, 200));
        world.Step(2);
        // The lifted finger is still listed here, so two pointers count for the left button while
        // one is down. One more step drops it, and the centre falls back to the finger at (100,
        // 100).
        Assert.Equal((2, 1), (gesture.GetCount(StateMask.ButtonLeft), gesture.DownCount));
        Assert.True(gesture.OnState(0, PointerStates.Released));

        world.Step();
        Assert.Single(gesture.Pointers);
        Assert.Equal(new Vector2(100, 100), gesture.PositionCurrent);
    }

    [Fact]
    public void The_mouse_is_one_pointer_with_all_its_buttons()
    {
        using var world = new HandsWorld();
        var gestures = Listen(world);
        world.MoveTo(400, 300);
        var gesture = Assert.Single(gestures.Performances);
        Assert.Equal((0, 1), (gesture.DownCount, gesture.GetCount(StateMask.Hover)));

        world.Device.Press(MouseButton.Left);
        world.Step();
        world.Device.Press(MouseButton.Right);
        world.Step();
        // The left button went down a frame earlier than the right one. It is still held, but the
        // Down state marks only the frame of the press, so just button 1 has it.
        Assert.Equal((true, true, true, false),
            (gesture.IsDown(0), gesture.IsDown(1), gesture.OnState(1, PointerStates.Down), gesture.OnState(0, PointerStates.Down)));

        world.Device.Release(MouseButton.Left);
        world.Step();
        // WasDown looks at the frame before, which is why button 0 is up and was down at once. The
        // right button keeps the same pointer in use.
        Assert.Equal((false, true, true), (gesture.IsDown(0), gesture.WasDown(0), gesture.IsDown(1)));
        Assert.Single(gesture.Pointers);
    }

    [Fact]
    public void A_listener_that_comes_late_is_told_of_a_mouse_that_already_hovers()
    {
        using var world = new HandsWorld();
        Assert.Empty(world.Surface.Pointers);
        world.MoveTo(640, 250);
        // The dispatcher is attached after the move, so it got no event for it. The hovering
        // pointer has to be handed over with its present position and without any button.
        var gestures = Listen(world);

        var mouse = Assert.Single(Assert.Single(gestures.Performances).Pointers);
        Assert.Equal((PointerStates.None, 0, new Vector2(640, 250)), (mouse.State, mouse.ButtonMaskCurrent, mouse.PositionCurrent));
    }

    [Fact]
    public void A_click_within_one_frame_is_seen_going_down()
    {
        using var world = new HandsWorld();
        var gestures = Listen(world);
        world.MoveTo(400, 300);
        world.Device.Press(MouseButton.Left);
        // Both events reach the device before a frame runs. The press has to show in the first
        // frame and the release in the second, or a quick click would be lost.
        world.Device.Release(MouseButton.Left);
        world.Step();
        Assert.True(gestures.Performances[0].OnState(0, PointerStates.Down));
        world.Step();
        Assert.True(gestures.Performances[0].OnState(0, PointerStates.Released));
    }

    [Fact]
    public void The_movement_before_a_press_does_not_count_as_a_drag()
    {
        using var world = new HandsWorld();
        var gestures = Listen(world);
        world.MoveTo(100, 100);
        world.MoveTo(400, 500);
        // From (100, 100) to (400, 500) is 300 across and 400 up, a way of 500. After the press
        // the measure starts anew: 3 and 4 give 5, where a drag counted from the first point would
        // be 505.
        Assert.Equal(500, gestures.Performances[0].GetAverageDrag(StateMask.Hover));
        world.Device.Press(MouseButton.Left);
        world.Step();
        world.MoveTo(403, 504);
        Assert.Equal(5, gestures.Performances[0].AverageDrag);
    }

    [Fact]
    public void A_surface_that_is_switched_off_releases_all_buttons()
    {
        using var world = new HandsWorld();
        var gestures = Listen(world);
        world.MoveTo(400, 300);
        world.Device.Press(MouseButton.Left);
        world.Step();
        world.Surface.SceneObject.Active = false;
        // The button goes up while the surface is inactive. No button may remain held once the
        // surface is active again, although the release fell into the time between.
        world.Device.Release(MouseButton.Left);
        world.Step();
        world.Surface.SceneObject.Active = true;
        world.Step();
        Assert.Equal(0, gestures.Performances[0].DownCount);
    }

    [Fact]
    public void Two_fingers_tell_how_far_they_spread_and_turn()
    {
        using var world = new HandsWorld();
        var gestures = Listen(world);
        world.Device.TouchDown(1, new(400, 300));
        world.Device.TouchDown(2, new(600, 300));
        world.Step(2);
        // The fingers make a quarter turn clockwise, and come to half their distance.
        world.Device.TouchMove(1, new(500, 350));
        world.Device.TouchMove(2, new(500, 250));
        world.Step();
        var gesture = gestures.Performances[0];
        // The distance is measured from the centre of the fingers, not from one to the other: they
        // are 200 apart at first, so 100 each from (500, 300), and then 100 apart, so 50 each.
        Assert.Equal((100, 50), (gesture.DistancePrevious, gesture.DistanceCurrent));
        Assert.Equal(MathF.PI / 2, gesture.AverageRoll, 1e-4);
    }

    [Fact]
    public void An_interaction_is_ended_once_and_one_that_refuses_does_not_get_the_gesture()
    {
        var gesture = new Performance();
        var first = new Recorder();
        Assert.True(gesture.SetInteraction(first, false));
        // The interaction clears itself from within its own end. The list of calls below shows
        // that this nested call does not end it a second time.
        first.Ending = () => gesture.SetInteraction(null, false);
        // The old interaction is ended before the new one is asked, so after the refusal the
        // gesture is left with none.
        Assert.False(gesture.SetInteraction(new Recorder { Refuses = true }, false));
        Assert.Null(gesture.Interaction);
        Assert.Equal(["begin", "end"], first.Calls);
    }

    private static Gestures Listen(HandsWorld world)
    {
        var gestures = world.Add<Gestures>();
        world.Surface.EventDispatcher = gestures;
        return gestures;
    }

    private sealed class Gestures : UXDispatcher;
}
