using Kelmora.Engine.Devices;
using Kelmora.Input;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Input;

/// <summary>The player moves the view with the mouse and with two fingers.</summary>
public sealed class CameraHandsTests : PlayedGame
{
    /// <summary>Two fingers never touch the screen in the same moment; the squad must not march off after the first.</summary>
    [Theory]
    [InlineData(3, 200)]
    [InlineData(10, 200)]
    [InlineData(3, 0)]
    public void Two_fingers_move_the_view_and_not_the_squad_on_a_fresh_install(int between, int length)
    {
        var (height, orders) = (Play.Camera!.Transform.Position.Y, Play.Squad!.Tasks.Count);
        Hands.TouchDown(0, new(600, 360));
        Game.Step(between);
        Hands.TouchDown(1, new(680, 360));
        Game.Step(3);
        for (var way = 0; way <= length; way += 10)
        {
            Hands.TouchMove(0, new(600 - way, 360));
            Hands.TouchMove(1, new(680 + way, 360));
            Game.Step();
        }
        Game.Run(0.5);
        Hands.TouchUp(0, new(600 - length, 360));
        Hands.TouchUp(1, new(680 + length, 360));
        Game.Run(0.2);
        Assert.Equal(length > 0, Play.Camera.Transform.Position.Y < height - 5);
        Assert.Equal(orders, Play.Squad.Tasks.Count);
    }

    /// <summary>By the shore the view leans, so the seen picture differs a little from the camera that is moved.</summary>
    [Theory]
    [InlineData(MouseButton.Left)]
    [InlineData(MouseButton.Middle)]
    public void The_ground_stays_under_the_pointer_that_pulls_it_by_the_shore(MouseButton button)
    {
        Settings.Instance!.SetCameraDrag(true);
        Hands.MoveMouse(new(740, 280));
        Game.Run(1);
        Hands.Press(button);
        Game.Step(2);
        // Up to here the press may still be a click.
        Pull(new(740, 280), new(700, 300));
        Assert.True(Play.World!.Raycast(CameraManager.FindMainCamera()!.ScreenRay(new(700, 300)), out var ground));
        Pull(new(700, 300), new(500, 400));
        var now = CameraManager.FindMainCamera()!.WorldToScreen(ground.Position).AsVector2();
        Hands.Release(button);
        Assert.InRange(Vector2.Distance(new(500, 400), now), 0, 6);

        void Pull(Vector2 from, Vector2 to)
        {
            for (var i = 1; i <= 20; i++)
            {
                Hands.MoveMouse(Vector2.Lerp(from, to, i / 20f));
                Game.Step();
            }
        }
    }
}
