/*
 * Stuns the zombies around a unit as soon as the order is registered on it. RegisterSource sets
 * the cower animation and calls NotifyAction, which cancels the order before it touches a zombie.
 * Unregistering only resets the animation.
 */
using Kelmora.Engine.Animation;
using Kelmora.Hud;

namespace Kelmora.Units;

/// <summary>The order to throw back all zombies around. It is over as soon as it has begun.</summary>
public sealed class TaskSoldierQuicktimeMelee(World world, uint zombieId) : Task, IQuickTimeEvent
{
    private const float Radius = 3;

    private static readonly int CowerHash = AnimatorHash.Of("Cower");
    /// <summary>
    /// Shared by all instances, so NotifyAction empties it before and after use and must not run
    /// twice at once.
    /// </summary>
    private static readonly List<int> Around = [];

    public World World { get; } = world;
    public uint ZombieId { get; } = zombieId;

    public override float GetTaskScore(MonoEntity? source) =>
        World.ZombieSystem is not { } zombies || zombies.IsDead(ZombieId) ? -1 : GetTaskStateScore();

    public override void RegisterSource(MonoEntity source, bool enable)
    {
        if (source is ESoldier { Animator: { SceneObject.IsLive: true } animator })
            animator.SetBool(CowerHash, enable);
        base.RegisterSource(source, enable);
        if (enable)
            NotifyAction(source);
    }

    /// <summary>Makes every zombie near the unit stagger back.</summary>
    public void NotifyAction(MonoEntity source)
    {
        Cancel();
        if (World is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return;
        Around.Clear();
        // Collects first and stuns afterwards, so the map is not being iterated while SetStunned
        // runs.
        foreach (var zombie in map.GetZombiesInRangeIterator(source.Position, Radius))
            if (Vector3.DistanceSquared(zombies.Zombies[zombie].Position, source.Position) < Radius * Radius)
                Around.Add(zombie);
        foreach (var zombie in Around)
        {
            // The goal lies on the rim whatever the distance: a zombie 1 m east is sent to 3 m
            // east.
            var away = source.Position + (zombies.Zombies[zombie].Position - source.Position).Unit() * Radius;
            zombies.SetStunned(zombie, World.SnapToGround(away, Radius));
        }
        Around.Clear();
    }
}
