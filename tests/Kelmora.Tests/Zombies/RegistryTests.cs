using Kelmora.Zombies;
using static Kelmora.Zombies.ZTargetSystem;

namespace Kelmora.Tests.Zombies;

/// <summary>What other code asks of the horde.</summary>
public sealed class RegistryTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly HordeField _field;

    public RegistryTests() => _field = new HordeField(_world.Scene, kinds: [HordeField.Walker, HordeField.Walker with { HPBase = 300 }]);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void An_old_id_never_refers_to_the_next_sleeper_in_its_record()
    {
        var registry = _field.Registry;
        var first = _field.Add(60, 60);
        var old = registry.PackZombieId(first);
        registry.RemoveZombie(first);
        registry.RemoveZombie(first);
        Assert.Equal(-1, registry.Resolve(old));
        Assert.Equal(ZSystem.DamageResults.None, registry.DamageZombie(first, 9));
        Assert.False(registry.SetAttackWithTarget(first, 0));
        Assert.Equal(0, registry.StateManager.WithBehaviours);

        var second = _field.Add(70, 70);
        Assert.Equal(first, second);
        Assert.NotEqual(old, registry.PackZombieId(second));
        Assert.True(registry.IsDead(old));
        Assert.Equal(ZSystem.DamageResults.None, registry.DamageZombie(old, 1));
        Assert.Equal(0u, registry.GetZombie(old).Seed);
        Assert.Equal(-1, registry.Resolve(ZSystem.InvalidZombieId));
        Assert.NotEqual(second, _field.Add(71, 71));
    }

    [Fact]
    public void The_kind_lies_in_the_seed()
    {
        foreach (var kind in (int[])[0, 1])
        {
            var index = _field.Add(60, 60, seed: _field.Registry.CreateZombieSeed(kind));
            Assert.Equal(kind, _field.Record(index).TemplateId);
            Assert.Equal(kind == 0 ? 3 : 255, _field.Record(index).HitPoints);
        }
    }

    [Theory]
    // On both sides of a border between the cells of the targets, in all four directions.
    [InlineData(63.5f, 64.5f, 0)]
    [InlineData(64.5f, 63.5f, 0)]
    [InlineData(0, 0, 0)]
    public void The_nearest_target_is_found_across_cell_lines(float from, float to, int _)
    {
        _field.AddTarget(1, TargetTypes.Player, new(from, 0, 60));
        var fence = _field.AddTarget(2, TargetTypes.Fence, new(from, 0, 66));
        var targets = _field.Targets.Targets;

        Assert.Equal(0, targets.GetNearestTarget(new(to, 0, 60), 6));
        Assert.Equal(fence.Index, targets.GetNearestTarget(new(to, 0, 65), 6, TargetTypes.Fence));
        Assert.Equal(-1, targets.GetNearestTarget(new(to, 0, 40), 6));
        _field.Targets.SetTargetData(0, new TargetData { Type = TargetTypes.Player, Location = new(60, 0, from) });
        Assert.Equal(0, targets.GetNearestTarget(new(60, 0, to), 6, TargetTypes.Player));
    }

    [Fact]
    public void Three_strikes_in_a_step_are_reported_one_by_one_with_all_the_damage_in_the_first()
    {
        var victim = _field.AddTarget(1, TargetTypes.Building, new(60, 0, 60));
        for (var zombie = 0; zombie < 3; zombie++)
            _field.Targets.Targets.ApplyDamage(victim.Index, 1, zombie);
        _field.Targets.NotifyTargets();

        Assert.Equal([(3, 0), (0, 1), (0, 2)], victim.Strikes);
        Assert.Equal(victim.Index, _field.Targets.RegisterTarget(1, true, victim));
        Assert.Equal(-1, _field.Targets.RegisterTarget(99, false, null));
    }

    [Fact]
    public void Low_quality_steps_every_other_frame_and_misses_no_time()
    {
        var zombie = _field.Add(60, 60);
        _field.Registry.SetBehaviour(zombie, _field.Habits.Emerge.BehaviourId);
        _field.Registry.RegisterLowQuality(true);
        var steps = 0;
        for (var before = _field.Registry.StateManager.Time; _field.Does(zombie) == "Emerge";)
        {
            _world.Step();
            _field.Step();
            if (_field.Registry.StateManager.Time.Tick == before.Tick)
                continue;
            steps++;
            Assert.Equal(before.Time1, _field.Registry.StateManager.Time.Time0);
            Assert.Equal(before.Tick + 1, _field.Registry.StateManager.Time.Tick);
            before = _field.Registry.StateManager.Time;
        }
        Assert.InRange(steps, 119, 123);
    }

    [Fact]
    public void Time_that_passed_while_the_map_was_open_does_not_reach_the_horde()
    {
        _field.Registry.RegisterLowQuality(true);
        var (begin, frame) = (_field.Time, TimeSpan.FromSeconds(HordeField.Frame));
        for (var i = 0; i < 8; i++)
        {
            _world.Step();
            var from = begin + i * frame + (i < 4 ? default : TimeSpan.FromSeconds(100));
            _field.World.Step(new WorldTime { Tick = (uint)(100 + i), Time0 = from, Time1 = from + frame });
            Assert.InRange(_field.Registry.StateManager.Time.DeltaTime, 0, 3 * HordeField.Frame);
        }
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void After_a_pause_the_horde_lives_through_no_more_time_than_the_soldiers(bool isBehindMap, int steps)
    {
        var fallen = _field.Add(60, 60);
        _field.Registry.KillZombie(fallen);
        _field.Registry.RegisterLowQuality(isBehindMap);
        _world.Step(Clock.FrameCount % 2);
        for (var i = 0; i < 2; i++)
        {
            _world.Step();
            _field.Step(seconds: 60);
            // Otherwise, it would vanish at once.
            Assert.Equal((i + 1) * Clock.LongestStep, _field.Record(fallen).GetTimeSinceBehaviour(_field.World.WorldTime), 1e-6f);
        }
        Assert.Equal(steps * Clock.LongestStep, _field.Registry.StateManager.Time.DeltaTime, 1e-6f);
    }

    [Fact]
    public void Only_sleepers_nearby_are_found_hit_and_shot()
    {
        var near = _field.Add(63, 60, "Docile");
        var far = _field.Add(72, 60, "Docile");
        var map = _field.Map;
        var everybody = new ZMapSystem.NearestFilter { Range = 20, IncludeIdle = true, IncludeNonAggro = true };

        Assert.Equal(ZSystem.InvalidZombieId, map.GetNearestZombieId(new(60, 0, 60), 20));
        Assert.Equal(_field.Registry.PackZombieId(near), map.GetNearestZombieId(new(60, 0, 60), everybody));
        Assert.Equal(_field.Registry.PackZombieId(far),
            map.GetPriorityTargetZombie(new(64, 0, 60), 10, new(80, 0, 60), _field.Registry.PackZombieId(far), true));

        var found = new NativeList<int>(4);
        map.GetZombiesInRange(found, new(60, 0, 60), 3.5f);
        Assert.Equal([near], found.AsSpan().ToArray());

        Assert.True(map.Raycast(new Ray(new(50, 1, 60), Vector3.UnitX), out var hit));
        Assert.Equal(_field.Registry.PackZombieId(near), hit.ZombieId);
        Assert.InRange(hit.Distance, 12, 13);
        Assert.False(map.Raycast(new Ray(new(50, 1, 62), Vector3.UnitX), out _));
        Assert.False(map.Raycast(new Ray(new(63, 50, 60), -Vector3.UnitY), out _));
    }

    [Fact]
    public void A_burst_hits_every_sleeper_in_the_middle_and_none_beyond_the_rim()
    {
        var middle = _field.Add(60, 60, "Docile", _field.Registry.CreateZombieSeed(0));
        var beyond = _field.Add(65.1f, 60, "Docile", _field.Registry.CreateZombieSeed(0));

        Assert.Equal(3, _field.Map.IssueDamage(new DamageEvent(3, _field.Record(middle).Position, default, default), 5));
        Assert.True(_field.Registry.IsDead(middle));
        Assert.False(_field.Registry.IsDead(beyond));
        Assert.Equal(0, _field.Map.IssueDamage(new DamageEvent(3, _field.Record(beyond).Position, default, default), 0));
    }
}
