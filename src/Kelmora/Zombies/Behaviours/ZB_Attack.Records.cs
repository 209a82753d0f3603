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

    /// <summary>The way of one attacker. Kept for the next one when it is not needed any more.</summary>
    public sealed class PathingData
    {
        private const float CornerReached2 = 0.1f;

        private readonly List<Vector3> _points = [];
        private int _iterator;

        /// <summary>Where the target was when the way was found.</summary>
        public Vector3 Target { get; private set; }

        public bool HasTarget { get; private set; }

        public PathingData Reset()
        {
            _points.Clear();
            _iterator = 0;
            HasTarget = false;
            return this;
        }

        /// <summary>Without a way there the zombie heads straight for its target.</summary>
        public void Search(ZombiePaths paths, Vector3 from, Vector3 goal, Vector3 target)
        {
            paths.FindPath(from, goal, _points);
            (Target, HasTarget, _iterator) = (target, true, 0);
        }

        /// <summary>
        /// The corner to walk to; none on the last stretch. There everybody heads for the target itself, and finds a place
        /// beside those who came before him.
        /// </summary>
        public Vector3? Next(Vector3 position)
        {
            while (_iterator < _points.Count && Vector2.DistanceSquared(_points[_iterator].XZ(), position.XZ()) <= CornerReached2)
                _iterator++;
            return _iterator < _points.Count - 1 ? _points[_iterator] : null;
        }
    }

    /// <param name="Standing">Seconds since the zombie last got anywhere.</param>
    private record struct StageData(AttackStages Stage, float Standing);
}
