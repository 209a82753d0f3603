using static Kelmora.Zombies.ZTargetSystem;

namespace Kelmora.Tests.Zombies;

/// <summary>Many sleepers in a small space.</summary>
public sealed class CrowdTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly HordeField _field;

    public CrowdTests() => _field = new HordeField(_world.Scene);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Two_hundred_sleepers_lean_on_a_fence_in_ranks()
    {
        var fence = _field.AddTarget(7, TargetTypes.Fence, new(60, 0, 80), new(50, 80), new(70, 80));
        var zombies = Fill(200, 45, 50);
        foreach (var zombie in zombies)
            _field.Registry.SetAggroIndex(zombie, 7);
        _field.Run(60);

        Assert.True(GetClosest(zombies) >= 0.49f, $"Two stand {GetClosest(zombies)} apart.");
        // Sleepers may walk around the ends of the fence, but never through it.
        Assert.DoesNotContain(zombies, zombie => _field.Record(zombie).Position is { X: > 50 and < 70, Z: > 79.5f });
        fence.Damage = 0;
        // A sleeper that is pushed about must not turn to and fro with each step.
        var turns = new float[zombies.Length];
        var trembles = 0;
        for (var step = 0; step < 5 * 60; step++)
        {
            var before = Array.ConvertAll(zombies, zombie => _field.Record(zombie).Rotation);
            _field.Step();
            for (var i = 0; i < zombies.Length; i++)
            {
                var turn = MathF.IEEERemainder(_field.Record(zombies[i]).Rotation - before[i], MathF.Tau);
                if (MathF.Abs(turn) < 0.03f)
                    continue;
                trembles += turn * turns[i] < 0 ? 1 : 0;
                turns[i] = turn;
            }
        }
        Assert.InRange(trembles, 0, 20);
        Assert.InRange(fence.Damage, 5 * 20, 5 * 70);
    }

    [Fact]
    public void No_sleeper_gets_through_a_whole_fence_whether_it_attacks_or_strolls()
    {
        _field.AddTarget(7, TargetTypes.Player, new(60, 0, 60));
        _field.AddTarget(8, TargetTypes.Fence, new(60, 0, 60), new(50, 50), new(70, 50), new(70, 70), new(50, 70), new(50, 50));
        var zombies = new int[100];
        for (var i = 0; i < zombies.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / zombies.Length);
            zombies[i] = _field.Add(60 + sin * 17, 60 + cos * 17, i % 2 == 0 ? "Docile" : "Wander");
            if (i % 2 == 0)
                _field.Registry.SetAggroIndex(zombies[i], 7);
        }
        _field.Run(60);
        Assert.DoesNotContain(zombies, zombie => _field.Record(zombie).Position is { X: > 50 and < 70, Z: > 50 and < 70 });
    }

    [Fact]
    public void Sleepers_that_rise_in_one_spot_part()
    {
        var zombies = new int[12];
        for (var i = 0; i < zombies.Length; i++)
            zombies[i] = _field.Add(60, 60, "Docile");
        _field.Run(5);

        Assert.True(GetClosest(zombies) >= 0.49f, $"Two stand {GetClosest(zombies)} apart.");
        Assert.All(zombies, zombie => Assert.InRange(Vector3.Distance(_field.Record(zombie).Position, new(60, 0, 60)), 0, 2));
    }

    [Fact]
    public void A_crowd_surrounds_a_standing_hero_and_strikes()
    {
        var hero = _field.AddTarget(7, TargetTypes.Player, new(60, 0, 60));
        var zombies = Fill(60, 50, 70);
        foreach (var zombie in zombies)
            _field.Registry.SetAggroIndex(zombie, 7);
        _field.Run(30);

        Assert.True(GetClosest(zombies) >= 0.49f, $"Two stand {GetClosest(zombies)} apart.");
        hero.Strikes.Clear();
        _field.Run(2);
        Assert.InRange(hero.Strikes.Select(strike => strike.Zombie).Distinct().Count(), 5, 9);
    }

    private int[] Fill(int count, float x, float z)
    {
        var zombies = new int[count];
        for (var i = 0; i < count; i++)
            zombies[i] = _field.Add(x + i % 20 * 1.5f, z + i / 20 * 1.5f, "Docile");
        return zombies;
    }

    private float GetClosest(int[] zombies)
    {
        var closest = float.MaxValue;
        for (var i = 0; i < zombies.Length; i++)
            for (var j = 0; j < i; j++)
            {
                var apart = _field.Record(zombies[i]).Position - _field.Record(zombies[j]).Position;
                closest = MathF.Min(closest, new Vector2(apart.X, apart.Z).Length());
            }
        return closest;
    }
}
