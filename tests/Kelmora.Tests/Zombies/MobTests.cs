using Kelmora.Zombies;

namespace Kelmora.Tests.Zombies;

/// <summary>Mobs that rise at the edge of the land and follow a road.</summary>
public sealed class MobTests : IDisposable
{
    private readonly TestWorld _world = new();
    private ZMobSystem _mobs = null!;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_mob_rises_in_its_time_and_follows_its_road()
    {
        var field = Build();
        Assert.True(field.RunUntil(() => field.Map.ZombieMap.Count > 0, 121), "Nobody comes.");
        Assert.InRange(field.Time.TotalSeconds, 1060, 1121);
        Assert.Equal(10, _mobs.GetMobAliveCount(0));

        _mobs.SetMobTarget(0, new(100, 0, 20));
        field.Run(60);
        var middle = Enumerable.Range(0, 10).Average(index => field.Record(index).Position.X);
        Assert.True(middle > 60, $"They are at {middle}.");
    }

    [Fact]
    public void The_sleepers_left_of_a_mob_count_for_the_next()
    {
        var field = Build();
        _mobs.BeginInvoke(0);
        for (var index = 0; index < 6; index++)
            field.Registry.RemoveZombie(index);
        field.Step();
        Assert.Equal(4, _mobs.GetMobAliveCount(0));
        _mobs.BeginInvoke(0);
        Assert.Equal(10, field.Map.ZombieMap.Count);
    }

    private HordeField Build() => new(_world.Scene, extend: field =>
    {
        _mobs = new SceneObject("Mobs", field.Registry.SceneObject).Add<ZMobSystem>();
        field.Registry.ZombieMobSystem = _mobs;
        var points = _mobs.SceneObject.Add<TransformCollection>();
        points.Transforms = [new(new(20, 0, 20), Quaternion.Identity)];
        _mobs.SpawnPoints = _mobs.SceneObject.Add<TransformCollectionList>();
        _mobs.SpawnPoints.RegisterCollection(points, true);
    });
}
