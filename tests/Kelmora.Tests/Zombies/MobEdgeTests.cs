using Kelmora.Bases;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Zombies;

/// <summary>The places at which the mobs of the real game appear.</summary>
public sealed class MobEdgeTests
{
    [Fact]
    public void A_mob_does_not_wait_behind_an_obstacle_on_its_road()
    {
        using var game = new AuthoredGame();
        game.Start();
        AuthoredGame.LightFirstBase();
        var horde = AuthoredGame.Play.World!.ZombieSystem!;
        var mobs = horde.ZombieMobSystem!;
        var start = mobs.SpawnPoints!.Get(0).GetWorldPosition();
        mobs.SpawnMob(1, start, 1);
        mobs.SetMobTarget(1, AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0].Position);
        game.Run(40);
        var left = 0;
        foreach (ref readonly var zombie in horde.Zombies.AsSpan())
            if (!zombie.IsFree && !zombie.IsDead && Vector3.Distance(zombie.Position, start) < 12)
                left++;
        Assert.InRange(left, 0, 4);
    }

    [Fact]
    public void No_mob_comes_from_the_east_before_a_base_is_lit_there()
    {
        using var game = new AuthoredGame();
        game.Start();
        var world = AuthoredGame.Play.World!;
        var edges = world.ZombieSystem!.ZombieMobSystem!.SpawnPoints!;
        var (ridge, lighthouse) = (Find("ridge"), Find("lighthouse"));
        var counts = new List<int> { edges.Count };
        foreach (var (segment, mode) in new[]
        {
            (ridge, BaseSegment.Modes.Activated), (lighthouse, BaseSegment.Modes.Activated), (ridge, BaseSegment.Modes.Disabled),
            (lighthouse, BaseSegment.Modes.Disabled),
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
