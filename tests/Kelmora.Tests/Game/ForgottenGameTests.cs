using System.Runtime.CompilerServices;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Rendering;
using Kelmora.Tests.Input;
using Kelmora.Units;

namespace Kelmora.Tests.Game;

public sealed class ForgottenGameTests
{
    [Fact]
    public void A_game_that_was_left_takes_no_memory()
    {
        using var game = new AuthoredGame();
        var left = Play(game);
        game.Close(TimeSpan.FromMinutes(5));
        game.Start();
        game.Run(5, 20);
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.False(left.World.IsAlive, "Something static still knows the old world.");
        Assert.False(left.Body.IsAlive, "Something static keeps the figures of each run.");
    }

    // A method of its own: the caller's frame would keep what it once had in hand.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (WeakReference World, WeakReference Body) Play(AuthoredGame game)
    {
        game.Start();
        game.Run(20, 20);
        AimByThumb();
        var figures = new List<CustomizableModel>();
        AuthoredGame.Play.World!.SceneObject.GetBelow(figures, includeOff: true);
        var person = figures.Find(figure => figure.DefaultParts?.Name == "Engineer")!;
        return (new(AuthoredGame.Play.World), new(person.DefaultParts!.Parts[0].Mesh!.Instance!.Mesh));
    }

    /// <summary>That looks at all that lies there.</summary>
    private static void AimByThumb()
    {
        var sticks = UIPlay.Instance!.TwinStickUI!.ResolveObject()!;
        var stick = sticks.JoystickAttack!;
        var thumb = new PointerEvent(0, MouseButton.Left) { Position = Hands.PlaceOf(stick) + new Vector2(0, 60) };
        stick.OnPointerDown(thumb);
        stick.OnDrag(thumb);
        var target = new TaskTarget();
        sticks.RequireTask().UpdateTarget(AuthoredGame.Play.World!.Soldier!, ref target);
        Assert.True(target.Target.IsSet);
        stick.OnPointerUp(thumb);
    }
}
