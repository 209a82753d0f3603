using Kelmora.Foundation;

namespace Kelmora.Zombies;

public abstract partial class ZombieBehaviourSystem
{
    /// <summary>Creates what a behaviour needs to move zombies in one pass.</summary>
    protected ZombieMoveInterface CreateMover() => new(ZombieSystem!, ZombieMapSystem!, mutables);

    /// <summary>Takes a zombie one step toward a place: with the crowd, round others, along fences and borders.</summary>
    public readonly struct ZombieMoveInterface
    {
        // The distance from a fence line to the middle of a zombie.
        private const float FenceDistance = 0.6f;

        // How far before a fence a step ends that would cross it, as a share of the step.
        private const float FenceMargin = 0.01f;

        internal const float TurnPerUnit = 5;

        // A step that gets less far than this share of its length, squared, counts as getting nowhere.
        private const float Blocked2 = 0.01f;

        private const float BoidRadius = 1.5f, BoidSeparation = 1, BoidForce = 2, BoidCluster = 0.1f;

        private readonly ZombiePaths _paths;
        private readonly ZombieCrowd _crowd;

        public readonly ZombieBoids BoidsMap;
        public readonly ZombieObstructions ObstructionsMap;
        public readonly ZombieMutables.MovedZombiesData Moved;

        public ZombieMoveInterface(ZSystem registry, ZMapSystem map, ZombieMutables.MovedZombiesData moved)
        {
            _paths = registry.Paths;
            _crowd = new ZombieCrowd(registry, map.ZombieMap);
            BoidsMap = new ZombieBoids(map.ZombieMap, registry.Zombies);
            ObstructionsMap = map.ObstructionsMap;
            Moved = moved;
        }

        public struct MoveResult
        {
            public static readonly MoveResult Invalid = new() { TargetId = ZTargetSystem.NoTarget };

            public Vector3 Position;

            /// <summary>False when the zombie is there already, or got nowhere.</summary>
            public bool IsValid;

            /// <summary>True when others stand in the way, so that the step brings the zombie no nearer. They may move on.</summary>
            public bool IsPressed;

            /// <summary>The target whose fence was in the way; -1 for none.</summary>
            public int TargetId;
        }

        /// <summary>Proposes a step and changes nothing.</summary>
        /// <param name="amount">How far the zombie may go.</param>
        /// <param name="range">The distance from the location at which the zombie counts as arrived.</param>
        public MoveResult ZombieMovement(int index, in ZombieData zombie, Vector3 location, float amount, float range, float control = 1)
        {
            var p = zombie.Position;
            Vector2 ground = p.XZ(), goal = location.XZ();
            if (Vector2.DistanceSquared(ground, goal) < range * range)
                return MoveResult.Invalid;
            var share = range > 0 ? range / Vector3.Distance(p, location) : 0;
            var wish = goal + (ground - goal) * share - ground;
            var length = wish.Length();
            if (!(length > float.Epsilon))
                return MoveResult.Invalid;

            var force = BoidsMap.GetBoidsForce(index, wish * (control / length), BoidRadius, BoidSeparation, BoidForce, BoidCluster);
            var strength = force.Length();
            if (!(strength <= 1))
                strength = 1;
            if (control > 0)
                force *= length / control;
            var reach = strength * amount;
            var distance = force.Length();
            var step = distance > reach && distance > 0 ? force * (reach / distance) : force;
            var move = new MoveResult { IsValid = true, TargetId = ZTargetSystem.NoTarget };
            var place = _crowd.MakeWay(index, ground, ground + step, goal);
            move.Position = new Vector3(place.X, p.Y, place.Y);
            move.IsPressed = step != default && Vector2.DistanceSquared(place, goal) >= Vector2.DistanceSquared(ground, goal);
            IntersectObstructions(zombie, ref move);
            return move;
        }

        /// <summary>Stops a step at a fence that it would cross, and keeps the zombie away from a fence beside it.</summary>
        public void IntersectObstructions(in ZombieData zombie, ref MoveResult move)
        {
            var from = zombie.Position.XZ();
            var place = move.Position.XZ();
            var step = place - from;
            if (!move.IsValid || (!ObstructionsMap.IsNear(from) && step.LengthSquared() < ZMapSystem.CellSize * ZMapSystem.CellSize))
                return;
            if (ObstructionsMap.Raycast(from, step, out var hit) && hit.Distance <= 1)
            {
                place = from + step * MathF.Max(hit.Distance - FenceMargin, 0);
                move.TargetId = hit.ObstructionId;
            }
            if (ObstructionsMap.GetNearestPoint(place, out hit, FenceDistance * FenceDistance))
            {
                place = hit.Position + GetWayOff(hit, from, place) * FenceDistance;
                move.TargetId = hit.ObstructionId;
            }
            move.Position = new Vector3(place.X, move.Position.Y, place.Y);
        }

        /// <summary>
        /// The direction straight away from a fence, to the side from which the zombie comes; at the fence's ends, round them.
        /// </summary>
        private Vector2 GetWayOff(in ZombieObstructions.ObstructionHit hit, Vector2 from, Vector2 place)
        {
            var away = place - hit.Position;
            if (hit.Interpolation is 0 or 1 && away.LengthSquared() > 1e-8f)
                return away / away.Length();
            var edge = hit.GetDelta(ObstructionsMap);
            var aside = edge.LengthSquared() > 0 ? new Vector2(edge.Y, -edge.X) / edge.Length() : Vector2.UnitX;
            return Vector2.Dot(aside, from - hit.Position) >= 0 ? aside : -aside;
        }

        /// <summary>Moves a zombie over the ground. False when it got nowhere; then it stays where it was.</summary>
        public bool SetPosition(int index, ref ZombieData zombie, Vector3 position)
        {
            var reached = _paths.Move(zombie.Position, position);
            if (!(Vector2.DistanceSquared(reached.XZ(), zombie.Position.XZ())
                > Blocked2 * Vector2.DistanceSquared(position.XZ(), zombie.Position.XZ())))
                return false;
            zombie.SetLocation(index, reached, Moved);
            return true;
        }

        /// <summary>Turns a zombie toward a direction on the ground, the shorter way round.</summary>
        public static void UpdateZombieFacing(int index, ref ZombieData zombie, Vector3 facing, float turn)
        {
            var heading = MathF.Atan2(facing.X, facing.Z);
            var off = zombie.Rotation - heading;
            off -= MathF.Tau * MathF.Round(off / MathF.Tau);
            if (turn >= MathF.Abs(off))
                zombie.Rotation = heading;
            else
                zombie.Rotation = heading + off + (off > 0 ? -turn : turn);
        }

        /// <summary>Takes one whole step: plans it, turns the zombie and moves it.</summary>
        public MoveResult PerformZombieMovement(int index, ref ZombieData zombie, Vector3 location, float amount, float range)
        {
            var move = ZombieMovement(index, zombie, location, amount, range);
            if (!move.IsValid)
                return move;
            // It faces where it wants to go. In a crowd it is pushed to and fro, and would tremble if it faced its steps.
            UpdateZombieFacing(index, ref zombie, location - zombie.Position, amount * TurnPerUnit);
            move.IsValid = SetPosition(index, ref zombie, move.Position);
            return move;
        }

        /// <summary>Takes one step straight on through other zombies. Bodies that overlap are moved apart later.</summary>
        public MoveResult PushOn(int index, ref ZombieData zombie, Vector3 location, float amount)
        {
            var way = (location - zombie.Position) with { Y = 0 };
            var length = way.Length();
            if (!(length > float.Epsilon))
                return MoveResult.Invalid;
            var move = new MoveResult { IsValid = true, TargetId = ZTargetSystem.NoTarget, Position = zombie.Position + way * MathF.Min(amount / length, 1) };
            IntersectObstructions(zombie, ref move);
            UpdateZombieFacing(index, ref zombie, way, amount * TurnPerUnit);
            move.IsValid = SetPosition(index, ref zombie, move.Position);
            return move;
        }

        /// <summary>Whether a zombie stands on the ground. One that does not is put there if possible.</summary>
        public bool EnsureValidLocation(int index, ref ZombieData zombie)
        {
            if (_paths.IsWalkable(zombie.Position))
                return true;
            if (!_paths.TryFindGround(zombie.Position, out var ground))
                return false;
            zombie.SetLocation(index, ground, Moved);
            return true;
        }
    }
}
