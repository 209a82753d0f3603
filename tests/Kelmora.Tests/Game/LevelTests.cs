using Kelmora.Store;

namespace Kelmora.Tests.Game;

public sealed class LevelTests : IDisposable
{
    private sealed class Tower : MonoEntity, IEntityLevelable
    {
        public EntityHelperLevel Helper;

        public int Level => Helper.Level;
        public ResourceSet GetLevelUpCost() => default;
        public bool AttemptLevelUp() => false;
        public void RegisterLevelListener(IOnEntityLevel callback, bool enable, bool prewarm) =>
            Helper.RegisterLevelListener(this, callback, enable, prewarm);
    }

    private sealed class Follower : IOnEntityLevel
    {
        public readonly List<(int, int)> Told = [];
        public Action? Then;

        public void NotifyLevel(IEntityLevelable item, int olevel, int nlevel)
        {
            Told.Add((olevel, nlevel));
            Then?.Invoke();
        }
    }

    private readonly GameWorld _game = new();
    private readonly Tower _tower;

    public LevelTests()
    {
        _game.Start();
        _tower = new SceneObject("Tower", _game.World.SceneObject).Add<Tower>();
        _tower.SetContainer(_game.World);
        _tower.Transform.Position = new(40, 3, 60);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Listeners_are_told_of_the_present_level_and_of_every_change()
    {
        _tower.Helper.SetLevel(_tower, 2);
        var follower = new Follower();
        _tower.RegisterLevelListener(follower, true, prewarm: true);
        _tower.Helper.SetLevel(_tower, 2);
        _tower.Helper.SetLevel(_tower, 3);
        _tower.RegisterLevelListener(follower, false, prewarm: true);
        _tower.Helper.SetLevel(_tower, -1);
        _tower.RegisterLevelListener(follower, true, prewarm: true);
        Assert.Equal([(-1, 2), (2, 2), (2, 3), (3, -1)], follower.Told);
    }

    [Fact]
    public void A_listener_that_removes_itself_and_another_does_not_hide_the_change_from_the_rest()
    {
        Follower[] followers = [new(), new(), new()];
        foreach (var follower in followers)
            _tower.RegisterLevelListener(follower, true, prewarm: false);
        followers[1].Then = () =>
        {
            _tower.RegisterLevelListener(followers[0], false, prewarm: false);
            _tower.RegisterLevelListener(followers[1], false, prewarm: false);
        };
        _tower.Helper.SetLevel(_tower, 1);
        Assert.Equal([(0, 1)], followers[2].Told);
    }

    [Fact]
    public void New_parts_drop_into_place_one_after_the_other()
    {
        var model = new SceneObject("Model", _tower.SceneObject);
        var wall = Part("Wall", 0b1001);
        var roof = Part("Roof", 0b0110);
        var stones = new Transform[3];
        for (var i = 0; i < stones.Length; i++)
            (stones[i] = new SceneObject("Stone", roof).Transform).LocalPosition = new(i, 1, 0);
        model.Add(new ItemLevelVisibility { Parts = [new() { LevelMask = 0b1001, Object = wall }, new() { LevelMask = 0b0110, Object = roof }] });
        _game.Step();
        Assert.Equal((true, false), (wall.Active, roof.Active));

        _tower.Helper.SetLevel(_tower, 1);
        _game.Run(0.15);
        Assert.Equal((false, true), (wall.Active, roof.Active));
        Assert.InRange(stones[0].LocalPosition.Y, 2, 2.99f);
        Assert.Equal(3, stones[2].LocalPosition.Y, 0.001f);
        _game.Run(0.65);
        Assert.All(stones, stone => Assert.Equal(1, stone.LocalPosition.Y, 0.001f));

        _tower.Helper.SetLevel(_tower, 32 + 3);
        _game.Step();
        Assert.Equal((true, false), (wall.Active, roof.Active));

        SceneObject Part(string name, uint mask) => new($"{name} {mask}", model);
    }
}
