using Kelmora.Mathematics;

namespace Kelmora.Zombies;

// Damage to all zombies around a place, as by an explosion.
public partial class ZMapSystem
{
    private const uint DamageSalt = 62;

    private readonly Stack<NativeList<int>> _scratch = new();

    /// <summary>
    /// Hits the zombies within a radius: all in the middle, fewer toward the rim. Each zombie that is hit takes the whole damage.
    /// </summary>
    /// <returns>The sum of the damage, which is counted as less toward the rim.</returns>
    public int IssueDamage(in DamageEvent damageEvent, float radius)
    {
        if (_registry is null || World is null)
            return 0;
        var random = new RandomSequence(RandomSequence.Step(RandomSequence.Hash(_random++ + DamageSalt)));
        var total = 0;
        // A hit may run scripts that change the horde, so the zombies to hit are collected before the first hit.
        var near = _scratch.TryPop(out var pooled) ? pooled : new NativeList<int>(64);
        try
        {
            for (var cells = new CellInterator(damageEvent.Position, radius); cells.MoveNext();)
                foreach (var index in ZombieMap.GetValues(CellToCellId(cells.Current)))
                    near.Add(index);
            for (var i = 0; i < near.Length; i++)
            {
                ref readonly var zombie = ref _registry.Zombies[near[i]];
                var distance2 = Vector3.DistanceSquared(zombie.Position, damageEvent.Position);
                var amount = (int)MathF.Floor(random.Float() + (1 - distance2 / (radius * radius)) * damageEvent.Damage);
                if (amount < 1 || zombie.IsFree)
                    continue;
                World.DamageZombie(_registry.PackZombieId(near[i]), damageEvent);
                total += amount;
            }
        }
        finally
        {
            near.Clear();
            _scratch.Push(near);
        }
        return total;
    }
}
