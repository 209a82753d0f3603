using Kelmora.Bases;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Zombies;

/// <summary>Where the mobs of the game as it is shipped come from.</summary>
public sealed class MobEdgeTests
{
    [Fact]
    public void Nobody_comes_from_the_east_before_there_is_light()
    {
        using var game = new AuthoredGame();
        game.Start();
        var world = AuthoredGame.Play.World!;
        var edges = world.ZombieSystem!.ZombieMobSystem!.SpawnPoints!;
        var (ridge, lighthouse) = (Find("ridge"), Find("lighthouse"));
        var counts = new List<int> { edges.Count };
        foreach (var (segment, mode) in new[]
        {
            (ridge, BaseSegment.Modes.Activated), (lighthouse, BaseSegment.Modes.Activated), (ridge, BaseSegment.Modes.Disabled), (lighthouse, BaseSegment.Modes.Disabled),
        })
        {
            segment.SetMode(mode);
            game.Step();
            counts.Add(edges.Count);
        }
        Assert.Equal([2, 4, 4, 4, 2], counts);

        BaseSegment Find(string id) => world.BaseSegmentSystem!.BaseSegments.First(segment => segment.FileId == id);
    }
}
