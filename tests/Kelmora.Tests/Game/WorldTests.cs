using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Tests.Game;

public sealed class WorldTests : IDisposable
{
    private sealed class Member : MonoEntity, ISystemUpdatable
    {
        public readonly List<WorldTime> Steps = [];
        public Action? Then;

        public void Step(in WorldTime time)
        {
            Steps.Add(time);
            Then?.Invoke();
        }
    }

    private sealed class BrokenMember : MonoEntity
    {
        public override void SetContainer(IEntityContainer? container) => throw new InvalidOperationException("expected");
    }

    private sealed class BrokenSquad : Squad
    {
        public override void Serialize(JBScope scope) => throw new InvalidOperationException("expected");
    }

    private sealed class Zone : ZoneRegion;

    private readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    private static WorldTime Time(double from, double to) => new() { Time0 = TimeSpan.FromSeconds(from), Time1 = TimeSpan.FromSeconds(to) };

    [Fact]
    public void A_member_does_not_miss_an_absence_because_another_leaves_during_it()
    {
        _game.Start();
        var members = new Member[5];
        for (var i = 0; i < members.Length; i++)
        {
            members[i] = _game.Add<Member>($"member {i}");
            _game.World.RegisterUpdatable(members[i], true);
        }
        var late = _game.Add<Member>("late");
        members[1].Then = () =>
        {
            members[1].Then = null;
            _game.World.RegisterUpdatable(members[0], false);
            _game.World.RegisterUpdatable(members[1], false);
            members[2].SceneObject.Destroy();
            _game.World.RegisterUpdatable(late, true);
        };

        _game.World.Step(Time(0, 8 * 3600));
        Assert.Equal([1, 1, 0, 1, 1], members.Select(member => member.Steps.Count));
        Assert.Single(late.Steps);

        _game.World.Step(Time(8 * 3600, 8 * 3600 + 1));
        Assert.Equal([1, 1, 0, 2, 2], members.Select(member => member.Steps.Count));
    }

    [Fact]
    public void A_step_allocates_no_memory()
    {
        _game.Extend = world =>
        {
            for (var i = 0; i < 20; i++)
                new SceneObject("System", world.SceneObject).Add<BattleSystem>();
        };
        _game.Start();
        _game.World.Step(Time(0, 3));
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            _game.World.Step(Time(i, i + 3));
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData(1.9, 2.1, 0, 2)]
    [InlineData(2.1, 3.9, -1, -1)]
    [InlineData(3, 603, 2, 602)]
    public void Coarse_steps_cover_the_marks_that_were_passed(double from, double to, double expectedFrom, double expectedTo)
    {
        _game.Start();
        var member = _game.Add<Member>();
        _game.World.RegisterCoarseUpdatable(member, true);
        _game.World.Step(Time(from, to));
        if (expectedFrom < 0)
            Assert.Empty(member.Steps);
        else
            Assert.Equal((expectedFrom, expectedTo), (member.Steps.Single().Time0.TotalSeconds, member.Steps[0].Time1.TotalSeconds));
    }

    [Fact]
    public void A_part_that_cannot_be_written_fails_the_save_and_the_last_one_stays()
    {
        _game.Log.Expect("expected");
        _game.Start();
        Assert.True(_game.Finish(_game.Game.SaveLoader.SaveGame(_game.Game, true, false).AsTask()));
        var record = Preferences.GetString("P_Save");

        _game.World.Squad = _game.Add<BrokenSquad>();
        Assert.False(_game.Finish(_game.Game.SaveLoader.SaveGame(_game.Game, true, false).AsTask()));
        Assert.Equal(record, Preferences.GetString("P_Save"));
        Assert.True(_game.Play.IsLoaded);

        // When the save is read, a part that fails does not stop the others.
        _game.Extend = world => world.Squad = world.SceneObject.Add<BrokenSquad>();
        _game.Start();
        Assert.Equal(500, _game.Coins.Amount);
    }

    [Fact]
    public void A_listener_is_told_of_each_zone_that_comes_and_goes()
    {
        _game.Start();
        var told = new List<string>();
        var first = new SceneObject("first", _game.World.SceneObject).Add<Zone>();
        _game.World.RegisterOnZoneRegistered(Tell, true);
        new SceneObject("second", _game.World.SceneObject).Add<Zone>();
        first.SceneObject.Active = false;
        _game.World.RegisterOnZoneRegistered(Tell, false);
        first.SceneObject.Active = true;
        Assert.Equal(["+first", "+second", "-first", "-second"], told);

        void Tell(ZoneRegion zone, bool enable) => told.Add($"{(enable ? '+' : '-')}{zone.Name}");
    }

    [Fact]
    public void A_scene_that_is_loaded_late_adds_its_entities_to_the_world()
    {
        _game.Log.Expect("expected");
        _game.Start();
        var hut = new SceneObject("hut", _game.World.SceneObject).Add<Member>();
        hut.FileId = "hut-1";
        var broken = new SceneObject("broken", _game.World.SceneObject).Add<BrokenMember>();
        var proxy = (WorldProxy)new SceneObject("proxy", _game.World.SceneObject).Add(new WorldProxy { StaticEntities = [null, broken, hut] });
        Assert.False(hut.IsRegistered);
        _game.Step();
        Assert.True(hut.IsRegistered);
        Assert.Same(hut, proxy.FindById("hut-1"));
        Assert.Null(proxy.FindById("hut-2"));
    }

    [Fact]
    public void The_cumulative_level_is_that_of_one_turret_as_strong_as_all_together()
    {
        _game.Extend = world =>
        {
            world.BaseSegmentSystem = new SceneObject("Bases", world.SceneObject).Add<BaseSegmentSystem>();
            new SceneObject("Base", world.SceneObject).Add(new BaseSegment { Configuration = new() { InitialMode = BaseSegment.Modes.Activated } });
        };
        _game.Start();
        Assert.Equal((-1, -1, -1f), Levels());

        var segment = _game.World.BaseSegmentSystem!.BaseSegments[0];
        foreach (var level in (int[])[2, 2])
        {
            var turret = new SceneObject("Turret", segment.SceneObject).Add<ETurret>();
            turret.SetSelfLevel(level);
            turret.SetContainer(segment);
        }
        Assert.Equal((2, -1, 2.5f), Levels());

        (int, int, float) Levels()
        {
            var data = _game.World.ComputeCumulativeTurretLevel4();
            return (data.MaxLevel, data.MegaLevel, MathF.Round(data.CumulativeLevel4, 4));
        }
    }

    [Fact]
    public void Rays_meet_the_land_and_outside_it_the_bottom_of_the_sea()
    {
        _game.Start();
        Assert.True(_game.World.Raycast(new Ray(new(3, 10, 4), -Vector3.UnitY), out var hit));
        Assert.Equal((true, new Vector3(3, -2, 4), 12f), (hit.IsTerrain, hit.Position, hit.Distance));
        Assert.False(_game.World.Raycast(new Ray(new(3, 10, 4), Vector3.UnitY)));
        Assert.Equal(-2, _game.World.GetHeightAt(new(3, 10, 4)));

        using var authored = new AuthoredGame();
        authored.Start();
        var world = AuthoredGame.Play.World!;
        var place = new Vector3(world.Size.X / 2, 100, world.Size.Y / 2);
        var height = world.GetHeightAt(place);
        Expect.More(height, -2);
        Assert.True(world.Raycast(new Ray(place, -Vector3.UnitY), out hit));
        Assert.Equal(height, hit.Position.Y, 0.05f);

        // Free ground lies on planks above a slope.
        var planks = world.SceneObject.GetBelow<BaseBuildArea>()!.Transform;
        Assert.Equal(planks.Position.Y, world.SnapToGround(planks.PointToWorld(new(2, -3, 1)), 1).Y, 0.01f);
    }
}
