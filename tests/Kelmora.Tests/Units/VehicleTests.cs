using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Tests.Foundation;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class VehicleTests : IDisposable
{
    private const uint Repaired = 1u << 31;
    private const uint Unlocked = 1u << 30;

    private readonly SquadWorld _game;
    private EVehicle _buggy = null!;

    public VehicleTests()
    {
        _game = new SquadWorld
        {
            Extend = world =>
            {
                var body = new SceneObject("Buggy", world.SceneObject);
                body.Transform.Position = SquadWorld.Middle + new Vector3(6, 0, 0);
                _buggy = body.Add<EVehicle>();
                _buggy.FileId = "buggy";
                world.StaticEntities!.StaticEntities = [.. world.StaticEntities.StaticEntities, _buggy];
            },
        };
        _game.Start();
        _game.Squad.DisableAutoAttack = true;
    }

    public void Dispose() => _game.Dispose();

    private sealed class Stick(Vector3 way) : Kelmora.Units.Task
    {
        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            if (way == default)
                target.ClearLocation();
            else
                target.SetLocation(source.Position + way);
        }
    }

    private void Restore(uint word, byte charge, byte capacity = 0) => _buggy.Serialize(new JBScope(SaveText.Read(SaveText.Write(document =>
    {
        var scope = new JBScope(document);
        scope.Serialize(ref word);
        if ((word & Unlocked) == 0)
            return;
        scope.Serialize(ref charge);
        scope.Serialize(ref capacity);
    }))));

    private byte[] Save()
    {
        var text = SaveText.Write(document => _buggy.Serialize(new JBScope(document)));
        var scope = new JBScope(SaveText.Read(text));
        var bytes = new byte[scope.GetRemainingBinaryLength()];
        for (var i = 0; i < bytes.Length; i++)
            scope.Serialize(ref bytes[i]);
        return bytes;
    }

    private void BoardWithTheHero()
    {
        Restore(Repaired | Unlocked | 700u << 17 | 640u << 4, 255);
        _game.Squad.AppendTask(new TaskInteract(_buggy), cancelExisting: true, playEffects: false);
        _game.Game.RunUntil(() => _buggy.HasPassengers);
    }

    [Theory]
    [InlineData(12.25f, 30, 122, 300)]
    [InlineData(900, -4, 8191, 0)]
    public void The_cars_place_is_kept_in_tenths_and_never_wraps(float x, float z, int tenthsX, int tenthsZ)
    {
        _buggy.Transform.Position = new(x, 0, z);
        _buggy.Transform.Rotation = Turn.About(Vector3.UnitY, -90);
        var saved = Save();
        // The car is not paid for yet, so no charge is kept.
        Assert.Equal(4, saved.Length);
        Assert.Equal(Repaired | (uint)tenthsX << 17 | (uint)tenthsZ << 4 | 12, BitConverter.ToUInt32(saved));
        Restore(BitConverter.ToUInt32(saved), 0);
        Assert.Equal((tenthsX / 10f, tenthsZ / 10f), (_buggy.Position.X, _buggy.Position.Z));
        Assert.Equal(-1, _buggy.Transform.Forward.X, 3);
        if (x > 819)
            _game.Game.Log.Expect("too far out");
    }

    [Fact]
    public void Soldiers_aboard_sit_in_their_seats_and_look_ahead_and_a_repaired_car_is_seen_as_such()
    {
        var second = _game.AddSoldier(_game.World, "second", SquadWorld.Middle - new Vector3(2, 0, 0));
        second.Initialise(null);
        second.SetContainer(_game.World);
        _game.Squad.RegisterSolider(second, true);
        (_buggy.Seats, _buggy.Whole, _buggy.Wreck) = ([new(0, 1, 0.5f), new(0, 1, -1)], new SceneObject("Whole"), new SceneObject("Wreck"));
        Restore(Unlocked, 255);
        Assert.Equal((false, true), (_buggy.Whole.Active, _buggy.Wreck.Active));
        BoardWithTheHero();
        Assert.Equal((true, false), (_buggy.Whole.Active, _buggy.Wreck.Active));
        _buggy.Transform.Rotation = Turn.About(Vector3.UnitY, 140);
        _game.Run(4);
        foreach (var (seat, soldier) in (ReadOnlySpan<(Vector3, ESoldier)>)[(_buggy.Seats[0], _game.Hero), (_buggy.Seats[1], second)])
        {
            Assert.True(_buggy.HasSeat(soldier));
            Expect.Less(Vector3.Distance(_buggy.Transform.PointToWorld(seat), soldier.Position), 0.01f);
            Expect.More(Vector3.Dot(_buggy.Transform.Forward, soldier.Transform.Forward), 0.99f);
        }
        Assert.True(_game.Hero.IsPlayingAnimation("Drive"));
    }

    [Fact]
    public void A_hero_who_falls_while_driving_lies_beside_the_car_and_obeys_again_when_he_is_back()
    {
        BoardWithTheHero();
        _game.Run(0.5);
        Assert.False(_game.Hero.GetIsControllable());
        _game.Hero.DeltaHitPoints(-1000);
        _game.Run(0.2);
        Assert.False(_buggy.HasPassengers);
        Assert.Same(_game.World, _game.Hero.Container);
        Assert.InRange(Vector3.Distance(_game.Hero.Position, _buggy.Position), 1.5f, 3);
        _game.Hero.ForceRespawn();
        _game.Run(2);
        Assert.True(_game.Hero.GetIsControllable());
    }

    [Theory]
    [InlineData(true, MissionInstanceV2.MissionStates.Area)]
    [InlineData(false, MissionInstanceV2.MissionStates.Area)]
    [InlineData(false, MissionInstanceV2.MissionStates.Active)]
    public void A_driver_takes_up_a_mission_from_his_seat_and_walks_there_once_he_is_out(bool runsItself, MissionInstanceV2.MissionStates state)
    {
        BoardWithTheHero();
        var errand = new SceneObject("Mission", _game.World.SceneObject).Add<MissionV2>();
        errand.Transform.Position = _game.Hero.Position + new Vector3(0, 0, -9);
        errand.AutoAIRun = runsItself;
        _game.Squad.SetMission(new Waiting(errand, state), forceChange: runsItself);
        _game.Squad.ResumeMission();
        _game.Run(1);
        Assert.True(_buggy.HasPassengers);
        _buggy.EjectParticipants();
        _game.Run(5);
        Assert.InRange(Vector3.Distance(_game.Hero.Position, errand.Transform.Position), 0, 1.6f);
    }

    /// <summary>A mission that begins when the squad is there.</summary>
    private sealed class Waiting(MissionV2 mission, MissionInstanceV2.MissionStates state) : MissionInstanceV2(null, mission)
    {
        public override MissionStates State => state;
        public override void RegisterParticipant(Squad squad, bool enable) { }
        public override void ForceReactivateMission() { }
    }

    [Theory]
    [InlineData(0, 60, 195)]
    [InlineData(255, 60, 249)]
    public void Driving_uses_up_the_cars_charge_by_its_capacity(byte capacity, int seconds, int left)
    {
        BoardWithTheHero();
        Restore(Repaired | Unlocked | 700u << 17 | 640u << 4, 255, capacity);
        Drive(seconds);
        Assert.InRange(_buggy.Charge * 255, left - 3, left + 3);
        // The world's clock runs on where the machine does not keep up; the car's charge does not go down with it.
        _buggy.Step(new WorldTime { Time1 = TimeSpan.FromSeconds(60) });
        Assert.InRange(_buggy.Charge * 255, left - 3, left + 3);
        Restore(Repaired | Unlocked | 700u << 17 | 640u << 4, 1, capacity);
        Drive(100);
        _game.Run(0.1);
        Assert.False(_buggy.HasPassengers);

        void Drive(int seconds)
        {
            for (var i = 0; i < seconds / 2 && _buggy.HasPassengers; i++)
            {
                _game.Run(2, 20);
                _buggy.Step(new WorldTime { Time1 = TimeSpan.FromSeconds(2) });
            }
        }
    }

    [Fact]
    public void The_hero_does_not_get_out_into_a_gap_or_behind_a_wall()
    {
        BoardWithTheHero();
        Wall(new(-2.6f, 0, 0), new(1.6f, 2, 9));
        Wall(new(4, 0, 0), new(1.6f, 2, 9));
        _game.Run(0.1);
        _buggy.EjectParticipants();
        _game.Run(0.5);
        var side = _buggy.Transform.PointToLocal(_game.Hero.Position);
        Assert.InRange(side.X, -0.9f, 2.3f);
        Assert.InRange(side.Length(), 1.5f, 5);
    }

    [Fact]
    public void Between_two_walls_the_car_turns_where_it_stands()
    {
        BoardWithTheHero();
        Wall(new(0, 0, 3), new(9, 2, 1.6f));
        Wall(new(0, 0, -3), new(9, 2, 1.6f));
        _game.Run(0.1);
        var start = _buggy.Position;
        _buggy.SetTask(new Stick(_buggy.Transform.Right));
        _game.Run(5);
        Assert.True(Vector3.Distance(start, _buggy.Position) > 4, $"{start} {_buggy.Position}");
    }

    /// <summary>Adds a wall at this place, seen from the vehicle as it stands now.</summary>
    private void Wall(Vector3 place, Vector3 size)
    {
        var wall = new SceneObject("Wall", _game.World.SceneObject);
        wall.Transform.Position = _buggy.Transform.PointToWorld(place);
        wall.Transform.Rotation = _buggy.Transform.Rotation;
        wall.Add(new Kelmora.Terrain.NavObstacle { Size = size });
    }

    [Fact]
    public void The_car_drives_turns_runs_sleepers_over_and_stops_by_itself()
    {
        BoardWithTheHero();
        var victim = _game.AddSleeper(6, 1);
        _game.Run(0.5);
        Assert.False(_game.Horde.IsDead(victim));
        _buggy.SetTask(new Stick(new(0, 0, 1)));
        var start = _buggy.Position;
        _game.Run(4);
        Assert.True(_buggy.Position.Z > start.Z + 8, $"{_buggy.Position}");
        Assert.True(_game.Horde.IsDead(victim));
        Expect.Less(Vector3.Distance(_game.Hero.Position, _buggy.Position), 0.5f);

        _buggy.SetTask(new Stick(new(1, 0, 0)));
        _game.Run(1.5);
        Assert.True(_buggy.Transform.Forward.X > 0.8f, $"{_buggy.Transform.Forward}");

        _buggy.EjectParticipants();
        _game.Run(4);
        Assert.Equal((0, false), (MathF.Round(_buggy.Velocity, 2), _buggy.Enabled));
    }

    [Fact]
    public void The_edge_of_the_land_holds_the_car()
    {
        BoardWithTheHero();
        _buggy.SetTask(new Stick(new(0, 0, -1)));
        _game.Run(20);
        Assert.True(_game.World.Navigation!.IsWalkable(_buggy.Position, Kelmora.Terrain.NavAgent.Human));
        Assert.True(MathF.Abs(_buggy.Velocity) < 3, $"{_buggy.Velocity}");
    }
}
