using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora;

/// <summary>Creates entities, tests whether a ray hits them, and updates their health bars.</summary>
public static class MonoEntityExt
{
    /// <summary>Copies a template into a container. The copy is active and registered.</summary>
    public static T Create<T>(T template, IEntityContainer container, Transform? cloneTransform = null) where T : MonoEntity
    {
        var entity = CreateUncontainedDisabled(template, ((Component)container).Transform, cloneTransform);
        entity.SceneObject.Active = true;
        entity.SetContainer(container);
        return entity;
    }

    /// <summary>
    /// Copies a template without a container. The copy is inactive, so that it can be placed and set up first.
    /// </summary>
    public static T CreateUncontainedDisabled<T>(T template, Transform? parent, Transform? cloneTransform = null) where T : MonoEntity
    {
        var entity = Engine.Template.Instantiate(template, parent?.SceneObject, active: false);
        if (cloneTransform is not null)
        {
            entity.Transform.Position = cloneTransform.Position;
            entity.Transform.Rotation = cloneTransform.Rotation;
        }
        entity.Initialise(template);
        return entity;
    }

    public static float HitTest(MonoEntity entity, Ray ray, float radius, float distance) => HitTest(entity.Position, ray, radius, distance);

    /// <summary>
    /// The distance along the ray at which it hits an upright cylinder around the position, or -1 for a miss.
    /// </summary>
    public static float HitTest(Vector3 pos, Ray ray, float radius, float distance)
    {
        var direction = new Vector2(ray.Direction.X, ray.Direction.Z);
        var offset = new Vector2(pos.X - ray.Origin.X, pos.Z - ray.Origin.Z);
        // A ray straight down has no horizontal direction: t is not finite then, which counts as a miss.
        var t = Vector2.Dot(direction, offset) / direction.LengthSquared();
        if (!(t >= 0 && t < distance))
            return -1;
        return Vector2.DistanceSquared(direction * t, offset) < radius * radius ? t : -1;
    }

    /// <summary>
    /// Shows a health bar while hit points are missing, and removes it otherwise. An inactive entity has none.
    /// </summary>
    public static void UpdateHPBar(IEntityHitPoints hitpoints, World? world, ref InstancedBatch<HealthbarMesh.Instance>.Reference healthBar)
    {
        if (hitpoints.HitPoints < hitpoints.MaxHitPoints && hitpoints is not Component { SceneObject.IsLive: false })
        {
            if (!healthBar.IsValid && world?.Effects?.HealthBars is { } bars)
                healthBar = bars.CreateInstance(hitpoints);
        }
        else if (healthBar.IsValid)
        {
            healthBar.Dispose();
        }
    }

    /// <summary>Updates the health bar of the entity, and moves it to an offset from the entity.</summary>
    public static void UpdateHPBar<T>(T entity, ref InstancedBatch<HealthbarMesh.Instance>.Reference healthBar, Vector3 localOffset)
        where T : MonoEntity, IEntityHitPoints
    {
        UpdateHPBar(entity, entity.World, ref healthBar);
        if (healthBar.IsValid)
            healthBar.Position = entity.Transform.PointToWorld(localOffset);
    }
}
