using Kelmora.Engine.Collision;

namespace Kelmora.Bases;

/// <summary>Finds slots of a kind that still have room.</summary>
public sealed class EntityFilter_Slot<T>(int layerMask) : EntityFilter where T : ESlotBase
{
    // Can be shared, because one search ends before the next begins.
    private static readonly Collider?[] Found = new Collider?[32];

    /// <summary>The layers that are searched.</summary>
    public int LayerMask { get; } = layerMask;

    /// <summary>The slot nearest to the place. The ray is not used.</summary>
    public override MonoEntity? GetNearest(Ray ray, Vector3 pos, float maxRange) => GetSlotInRange(pos, maxRange, LayerMask);

    public override void GetAllInRange(Vector3 pos, float radius, List<MonoEntity> entities)
    {
        var count = Colliders.OverlapSphere(pos, radius, LayerMask, Found);
        for (var i = 0; i < count; i++)
            if (ResolveEntity(Found[i]?.GetAbove<MonoEntity>()) is { } slot)
                entities.Add(slot);
        Array.Clear(Found, 0, count);
    }

    public static T? GetSlotInRange(Vector3 position, float range, int layerMask)
    {
        var (nearest, best) = (default(T), float.MaxValue);
        var count = Colliders.OverlapSphere(position, range, layerMask, Found);
        for (var i = 0; i < count; i++)
            if (ResolveEntity(Found[i]?.GetAbove<MonoEntity>()) is { } slot && Vector3.DistanceSquared(slot.Position, position) is var distance
                && distance < best)
                (nearest, best) = (slot, distance);
        Array.Clear(Found, 0, count);
        return nearest;
    }

    /// <summary>The slot that an entity stands for; null when the slot is full or of another kind.</summary>
    public static T? ResolveEntity(MonoEntity? entity)
    {
        if (entity is IEntitySlotted slotted)
            entity = slotted.GetSlot();
        return entity is T { IsCapped: false } slot ? slot : null;
    }
}
