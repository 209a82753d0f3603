using Kelmora.Foundation;

namespace Kelmora.Zombies;

public partial class ZB_Attack
{
    public enum AttackStages : byte
    {
        None = 0,
        BeginAttack = 1,
        WaitStrike = 2,
        ApplyStrike = 3,
        WaitComplete = 4,
    }

    /// <summary>The way of one attacker. Reused for another one when it is no longer needed.</summary>
    public sealed class PathingData
    {
        private const float CornerReached2 = 0.1f, CornerPassed2 = 4;

        private readonly List<Vector3> _points = [];
        private int _iterator;

        /// <summary>Where the target was when the way was found.</summary>
        public Vector3 Target { get; private set; }

        public bool HasTarget { get; private set; }

        /// <summary>Seconds since the way was found.</summary>
        public float Age { get; set; }

        /// <summary>True when the zombie has to reach the corners themselves, because it got stuck beside them.</summary>
        public bool IsExact { get; set; }

        public PathingData Reset()
        {
            _points.Clear();
            _iterator = 0;
            HasTarget = IsExact = false;
            return this;
        }

        /// <summary>Finds a way to the goal. Without one, the zombie heads straight for its target.</summary>
        public void Search(ZombiePaths paths, Vector3 from, Vector3 goal, Vector3 target, bool isExact)
        {
            paths.FindPath(from, goal, _points);
            Target = target;
            HasTarget = true;
            IsExact = isExact;
            Age = 0;
            // The first corner is where the zombie stands. If it has been pushed away since, it must not go back there.
            _iterator = 1;
        }

        /// <summary>
        /// The corner to walk to; null on the last stretch. There the zombie heads for the target itself, and finds a place
        /// beside the zombies that came before it.
        /// </summary>
        public Vector3? Next(Vector3 position)
        {
            while (_iterator < _points.Count - 1 && IsRound(_points[_iterator].XZ(), _points[_iterator + 1].XZ(), position.XZ()))
                _iterator++;
            return _iterator < _points.Count - 1 ? _points[_iterator] : null;
        }

        /// <summary>Whether a place is at the corner, or past it and near enough.</summary>
        private bool IsRound(Vector2 corner, Vector2 next, Vector2 place) => Vector2.DistanceSquared(corner, place) is var distance
            && (distance <= CornerReached2 || !IsExact && distance <= CornerPassed2 && Vector2.Dot(place - corner, next - corner) > 0);
    }

    /// <param name="Standing">Seconds since the zombie last got anywhere. Below 0 it pushes on through the crowd.</param>
    private record struct StageData(AttackStages Stage, float Standing);
}
