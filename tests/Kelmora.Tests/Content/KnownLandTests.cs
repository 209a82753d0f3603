using Kelmora.Foundation;
using Kelmora.Terrain;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Content;

/// <summary>The land that the player has uncovered, in the game as it is played.</summary>
public class KnownLandTests
{
    [Fact]
    public void Land_that_the_hero_saw_stays_known_after_a_restart()
    {
        using var game = new AuthoredGame();
        game.Start();
        Vector2 far = new(230, 170), never = new(60, 60);
        Assert.False(IsKnown(far));
        Assert.True(IsKnown(AuthoredGame.Play.Squad!.Soldiers[0].Position.XZ()));

        // The squad is moved there at once, because on foot it would have to fight.
        AuthoredGame.Play.Squad.WarpToPosition(new(far.X, 0, far.Y));
        game.RunUntil(() => IsKnown(far), 3);
        var known = GetKnown();
        game.Close(TimeSpan.FromMinutes(5));
        game.Start();
        game.Step();
        Assert.True(IsKnown(far));
        Assert.False(IsKnown(never));
        // At the edges some cells may differ.
        var still = GetKnown();
        Assert.InRange(known.Where((isKnown, cell) => isKnown && !still[cell]).Count(), 0, known.Count(isKnown => isKnown) / 10);
    }

    private static bool[] GetKnown() =>
        Array.ConvertAll(AuthoredGame.Play.World!.LOSSystem!.Contexts[0].Map.AsSpan().ToArray(), static cell => cell.IsDiscovered);

    private static bool IsKnown(Vector2 place)
    {
        var sight = AuthoredGame.Play.World!.LOSSystem!;
        return sight.GetLOSAt(0, sight.WorldGToCell(LOSSystem.WorldToLos(place))).IsDiscovered;
    }
}
