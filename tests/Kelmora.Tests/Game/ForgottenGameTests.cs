using System.Runtime.CompilerServices;
using Kelmora.Rendering;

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
        var figures = new List<CustomizableModel>();
        AuthoredGame.Play.World!.SceneObject.GetBelow(figures, includeOff: true);
        var person = figures.Find(figure => figure.DefaultParts?.Name == "Engineer")!;
        return (new(AuthoredGame.Play.World), new(person.DefaultParts!.Parts[0].Mesh!.Instance!.Mesh));
    }
}
