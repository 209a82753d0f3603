using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Decides on which entities a dragged entity can be dropped.</summary>
public abstract class EntityFilter : IDisposable
{
    private static readonly List<MonoEntity> Candidates = [];

    /// <summary>The candidate nearest to the ray, or null when none is within the range.</summary>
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

    /// <summary>Adds all candidates around the position to the list.</summary>
    public virtual void GetAllInRange(Vector3 pos, float radius, List<MonoEntity> entities) { }

    /// <summary>How far from the dragged entity candidates are searched, in world units.</summary>
    protected virtual float GetSearchRange(float maxRange) => 2 * maxRange + 1;

    /// <summary>The squared distance between the ray and the point of the candidate at which the player aims.</summary>
    protected virtual float GetDistanceSqr(Ray ray, MonoEntity entity) => ray.DistanceSqrTo(entity.Position);

    public virtual float ModifyScore(MonoEntity entity, float score) => score;

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
