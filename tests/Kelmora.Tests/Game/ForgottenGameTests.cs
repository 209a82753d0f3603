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
    public void The_memory_of_a_closed_game_is_freed()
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
        Assert.False(left.World.IsAlive, "A static field still refers to the old world.");
        Assert.False(left.Body.IsAlive, "A static field still refers to the old figures.");
    }

    // This has to be a method of its own, because the caller's frame would keep references to the old game.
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

    /// <summary>Aims by the stick, which looks at all things that lie there.</summary>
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
