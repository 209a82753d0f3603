using Kelmora.Mathematics;
using Kelmora.Zombies;
using static Kelmora.Zombies.ZTargetSystem;

namespace Kelmora.Tests.Zombies;

/// <summary>
/// Three thousand sleepers wander, chase, strike, are hit and come again. The suite runs two minutes of this; set
/// KELMORA_HORDE_MINUTES for more.
/// </summary>
public sealed class NightAndDayTests
{
    private const int Crowd = 3000;

    private static readonly double Minutes =
        double.TryParse(Environment.GetEnvironmentVariable("KELMORA_HORDE_MINUTES"), out var minutes) ? minutes : 2;

    [Fact]
    public void No_sleeper_is_lost_and_the_same_seed_ends_the_same()
    {
        var ends = Simulate(Minutes / 2);
        Assert.Equal(ends, Simulate(Minutes / 2));
    }

    private static uint Simulate(double minutes)
    {
        using var world = new TestWorld();
        var field = new HordeField(world.Scene, cells: 160);
        var random = new Random(3);
        var hero = field.AddTarget(1, TargetTypes.Player, new(160, 0, 160));
        field.AddTarget(2, TargetTypes.Fence, new(160, 0, 200), new(140, 200), new(180, 200));
        var added = 0;
        var (alive, steps) = (0, (int)(minutes * 60 * 60));
        for (var step = 0; step < steps; step++)
        {
            for (; alive < Crowd && added < step * 20 + 20; added++, alive++)
                field.Add(random.Next(20, 300), random.Next(20, 300));
            var angle = step / 1200f;
            field.Targets.SetTargetData(hero.Index, new TargetData
            {
                Type = TargetTypes.Player, Location = new(160 + 60 * MathF.Cos(angle), 0, 160 + 60 * MathF.Sin(angle)),
            });
            var victim = random.Next(field.Registry.Zombies.Length);
            switch (random.Next(12))
            {
                case 0:
                    alive -= field.Registry.DamageZombie(victim, 5) == ZSystem.DamageResults.Death ? 1 : 0;
                    break;
                case 1:
                    field.Registry.SetKnockback(field.Registry.PackZombieId(victim));
                    break;
                case 2:
                    field.Registry.SetStunned(victim, field.Record(victim).Position + Vector3.UnitX * 3);
                    break;
                case 3:
                    field.Registry.SetAggroIndex(victim, 2);
                    break;
            }
            field.Step();
        }
        Assert.Empty(world.Log.Errors);
        var hash = 17u;
        for (var i = 0; i < field.Registry.Zombies.Length; i++)
            hash = RandomSequence.Hash(hash ^ (uint)field.Record(i).Position.GetHashCode() ^ field.Record(i).BehaviourId);

        for (var i = 0; i < field.Registry.Zombies.Length; i++)
            field.Registry.RemoveZombie(i);
        Assert.Equal(0, field.Registry.StateManager.WithBehaviours);
        Assert.Equal(0, field.Map.ZombieMap.Count);
        Assert.Equal(0, field.Registry.StateManager.TargetRegister.GetCount(hero.Index) + field.Registry.StateManager.TargetRegister.GetCount(1));
        return hash;
    }
}
