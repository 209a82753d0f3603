/*
 * Spread runs after the behaviours, takes the living zombies whose turn it is, and moves each by
 * its crowd push; the mover is given _movedZombies, which OnUpdate commits right afterwards.
 */
using Kelmora.Foundation;

namespace Kelmora.Zombies;

// Moves zombies apart that overlap, at walking speed.
public sealed partial class ZSystem
{
    private const float SpreadSpeed = 1.5f;

    // How many steps lie between two checks of a zombie, in view and out of it.
    private const int SpreadEvery = 4, SpreadEveryOutOfView = 16;

    private void Spread(in WorldTime time)
    {
        if (ZombieMapSystem is not { } map || Zombies.Length == 0)
            return;
        var crowd = new ZombieCrowd(this, map.ZombieMap);
        var mover = new ZombieBehaviourSystem.ZombieMoveInterface(this, map, _movedZombies);
        var seconds = time.DeltaTime;
        var zombies = Zombies.AsSpan();
        for (var i = 0; i < zombies.Length; i++)
        {
            ref var zombie = ref zombies[i];
            if (zombie.IsFree || zombie.IsDead || zombie.HasFlag(ZombieFlags.Uninterruptable))
                continue;
            var every = zombie.HasFlag(ZombieFlags.Visible) ? SpreadEvery : SpreadEveryOutOfView;
            // Both intervals must be powers of two for this mask. A turn comes when the low bits
            // of index and tick match: at tick 6, visible zombies 2, 6, 10 and so on.
            if (((i ^ time.Tick) & (every - 1)) != 0)
                continue;
            var push = crowd.GetPush(i, zombie.Position.XZ());
            if (push == default)
                continue;
            // The limit covers all steps between two turns: with steps of 0.02 seconds, 1.5 * 0.02
            // * 4 = 0.12 metres in view.
            push = ZombieBoids.Limit(push, SpreadSpeed * seconds * every);
            var move = new ZombieBehaviourSystem.ZombieMoveInterface.MoveResult
            {
                IsValid = true, Position = zombie.Position + new Vector3(push.X, 0, push.Y),
            };
            mover.IntersectObstructions(zombie, ref move);
            mover.SetPosition(i, ref zombie, move.Position);
        }
    }
}
