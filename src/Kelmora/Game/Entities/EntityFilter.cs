using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Says what a dragged entity may be dropped on.</summary>
public abstract class EntityFilter : IDisposable
{
    private static readonly List<MonoEntity> Candidates = [];

    /// <summary>The candidate nearest to the ray's line, or none within the range.</summary>
    public virtual MonoEntity? GetNearest(Ray ray, Vector3 pos, float maxRange)
    {
        Candidates.Clear();
        GetAllInRange(pos, GetSearchRange(maxRange), Candidates);
        var limit = maxRange * maxRange;
        MonoEntity? best = null;
        foreach (var entity in Candidates)
        {
            var score = ModifyScore(entity, GetDistanceSqr(ray, entity));
            if (score >= limit)
                continue;
            best = entity;
            limit = score;
        }
        Candidates.Clear();
        return best;
    }

    /// <summary>Adds every candidate around the point.</summary>
    public virtual void GetAllInRange(Vector3 pos, float radius, List<MonoEntity> entities) { }

    /// <summary>How far from the carried thing a candidate may stand.</summary>
    protected virtual float GetSearchRange(float maxRange) => 2 * maxRange + 1;

    /// <summary>The distance, squared, from the line to where one aims when one means the candidate.</summary>
    protected virtual float GetDistanceSqr(Ray ray, MonoEntity entity) => ray.DistanceSqrTo(entity.Position);

    public virtual float ModifyScore(MonoEntity entity, float score) => score;

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
