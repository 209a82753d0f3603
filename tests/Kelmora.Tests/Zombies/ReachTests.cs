using Kelmora.Bases;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Zombies;

public sealed class ReachTests
{
    // A beacon or a fence that no sleeper can reach would never fall.
    [Fact]
    public void Sleepers_reach_every_beacon_and_every_fence()
    {
        using var game = new AuthoredGame();
        game.Start();
        var world = AuthoredGame.Play.World!;
        var fences = new List<EFence>();
        world.GetBelow(fences, includeOff: true);
        var beacons = world.BaseSegmentSystem!.BaseSegments.SelectMany(segment => segment.Activators);
        List<(SceneObject Thing, StructureConstruction Construction)> whole =
            [.. fences.Select(fence => (fence.SceneObject, fence.Construction)), .. beacons.Select(beacon => (beacon.SceneObject, beacon.Construction))];
        Assert.NotEmpty(whole);
        foreach (var (thing, construction) in whole)
        {
            construction.ForceBuildPoints();
            for (var i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
                var sleeper = world.ZombieSystem!.AddZombie(thing.Transform.Position + new Vector3(sin, 0, cos) * 15, 0);
                world.ZombieSystem.SetAggroIndex(sleeper, thing.InstanceId);
            }
        }
        // Sleepers don't strike a beacon without light.
        foreach (var segment in world.BaseSegmentSystem.BaseSegments.Where(static segment => segment.Mode == BaseSegment.Modes.Triggered))
            segment.SetMode(BaseSegment.Modes.Activated);

        for (var second = 0; second < 40 && whole.Count > 0; second++)
        {
            game.Run(1, 30);
            whole.RemoveAll(static each => each.Construction.BuildPoints < each.Construction.TotalBuildPoints);
        }
        Assert.Equal([], whole.Select(each => $"{each.Thing.Name} at {each.Thing.Transform.Position}"));
    }
}
