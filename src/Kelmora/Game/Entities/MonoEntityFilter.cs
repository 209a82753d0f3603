using Kelmora.Units;

namespace Kelmora;

/// <summary>Finds the best, the nearest or a random entity in a list.</summary>
public static class MonoEntityFilter
{
    private const int Seeds = 10_000;

    /// <summary>The entity with the highest score above 0, or null. Of equal ones it is the first.</summary>
    public static T? FindBest<T>(IReadOnlyList<T> entities, IEntityScorer scorer) where T : MonoEntity
    {
        T? best = null;
        var bestScore = 0f;
        for (var i = 0; i < entities.Count; i++)
        {
            var score = scorer.ComputeScore(entities[i]);
            if (!(score > bestScore))
                continue;
            best = entities[i];
            bestScore = score;
        }
        return best;
    }

    public static T? FindNearest<T>(IReadOnlyList<T> entities, Vector3 pos, float range, IEntityFilter? filter) where T : MonoEntity =>
        FindBest(entities, ScoreDistance.Require(pos, range, filter));

    public static T? FindRandom<T>(IReadOnlyList<T> entities, IEntityFilter? filter) where T : MonoEntity =>
        FindBest(entities, ScoreRandom.Require((uint)Chance.Range(0, Seeds), filter));

    /// <summary>Rates targets by their distance; nearer ones get a higher score.</summary>
    public sealed class ScoreDistance : IEntityScorer
    {
        private static readonly RunValue<ScoreDistance> Shared = new(static () => new());

        public Vector3 Position;
        public float Range;
        public IEntityFilter? Filter;

        public static ScoreDistance Require(Vector3 pos, float range, IEntityFilter? filter)
        {
            var scorer = Shared.Value;
            scorer.Position = pos;
            scorer.Range = range;
            scorer.Filter = filter;
            return scorer;
        }

        public float ComputeScore(GenericTarget target)
        {
            if (Filter is not null && !Filter.ApplyFilter(target))
                return -1;
            var distance = Vector3.DistanceSquared(target.GetWorldPosition(), Position);
            return distance >= Range * Range ? -1 : Range * Range - distance;
        }
    }

    /// <summary>Rates targets at random. The same seed gives the same scores.</summary>
    public sealed class ScoreRandom : IEntityScorer
    {
        private static readonly RunValue<ScoreRandom> Shared = new(static () => new());

        public uint Seed;
        public IEntityFilter? Filter;

        public static ScoreRandom Require(uint seed, IEntityFilter? filter)
        {
            var scorer = Shared.Value;
            scorer.Seed = seed;
            scorer.Filter = filter;
            return scorer;
        }

        public float ComputeScore(GenericTarget target)
        {
            if (Filter is not null && !Filter.ApplyFilter(target))
                return -1;
            var at = target.GetWorldPosition();
            // The sign bit is removed, because a negative score would reject the target.
            return (Bits(at.X) ^ Bits(at.Y + Seed) ^ Bits(at.Z)) & int.MaxValue;
        }

        private static int Bits(float value) =>
            value == 0 ? 0 : BitConverter.SingleToInt32Bits(float.IsNaN(value) ? float.PositiveInfinity : value);
    }
}
