using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public abstract partial class ZombieBehaviourSystem
{
    /// <summary>Creates what a behaviour needs to find places to go to in one pass.</summary>
    protected ZombieTargetingInterface CreateTargeting() => new(this);

    /// <summary>Finds places for zombies to go to: near, reachable, and a little toward what draws them.</summary>
    public struct ZombieTargetingInterface(ZombieBehaviourSystem behaviour)
    {
        private const float MostPull = 5;
        private const float CornerReached2 = 0.2f * 0.2f;
        private const int MostCorners = 10;
        private const int MostPulls = 8;

        private readonly ZombiePaths _paths = behaviour.ZombieSystem!.Paths;

        public ZombieInfluenceMaps InfluenceMaps = behaviour.ZombieMapSystem!.InfluenceMaps;

        /// <summary>Holds where each zombie was created; only needed with a <see cref="MaxWanderDistance"/>.</summary>
        public NativeList<ZombieExtraData> ZombiesExtra;

        /// <summary>How far a zombie goes from where it was created, in metres; negative for no limit.</summary>
        public float MaxWanderDistance = -1;

        /// <summary>A random point of a disc, evenly distributed.</summary>
        public static Vector2 RandomInRadius(ref RandomSequence random, float radius)
        {
            var (sin, cos) = MathF.SinCos(random.Float() * 6.2831855f);
            return new Vector2(sin, cos) * (MathF.Sqrt(random.Float()) * radius);
        }

        public readonly Vector3 GetTargetLocation(
            int index, ref ZombieData zombie, ref RandomSequence random, float randomRadius, float lureForce)
        {
            var p = zombie.Position;
            var (target, aside) = (p.XZ(), RandomInRadius(ref random, randomRadius));
            // The place moves on until it lies beyond an obstacle, so that zombies walk round it. Otherwise the whole horde would wait
            // before it.
            for (var i = 0; i == 0 || i < MostPulls && !_paths.IsWalkable((target + aside).AppendY(p.Y)); i++)
                target += ZombieBoids.Limit(InfluenceMaps.GetLureDelta(target), MostPull) * lureForce;
            target += aside;
            if (MaxWanderDistance >= 0 && ZombiesExtra.IsCreated)
            {
                var home = ZombiesExtra[index].SpawnLocation.XZ();
                target = home + ZombieBoids.Limit(target - home, MaxWanderDistance);
            }
            var goal = new Vector3(target.X, p.Y, target.Y);
            if (_paths.TryFindGround(goal, out var ground))
                goal = ground;
            if (!_paths.IsWalkable(p) && _paths.TryFindGround(p, out ground))
                zombie.SetLocation(index, ground, behaviour.mutables);

            if (_paths.TryTake(behaviour.BehaviourId, index) && _paths.FindPath(zombie.Position, goal, behaviour._corners))
            {
                var corners = behaviour._corners;
                for (var i = 0; i < Math.Min(corners.Count, MostCorners); i++)
                    if (Vector3.DistanceSquared(corners[i], zombie.Position) > CornerReached2)
                        return corners[i];
                return corners[Math.Min(corners.Count, MostCorners) - 1];
            }
            return _paths.Move(zombie.Position, goal);
        }
    }

    /// <summary>Tells how strongly the horde is drawn at a place.</summary>
    public readonly struct ZombieInfluenceMapInterface(ZombieInfluenceMaps maps)
    {
        private const float Scale = 0.125f;

        public float GetAggression(int index, in ZombieData zombie)
        {
            var pull = Vector2.Abs(GetLureDelta(zombie.Position.XZ()));
            return (pull.Y > pull.X ? pull.Y : pull.X) * Scale;
        }

        public Vector2 GetLureDelta(Vector2 position) => maps.GetLureDelta(position);
    }
}
