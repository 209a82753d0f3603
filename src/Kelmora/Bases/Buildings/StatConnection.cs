namespace Kelmora.Bases;

/// <summary>A value of an entity that can be raised point by point.</summary>
public abstract class StatConnection
{
    public record struct Meta(string Name, int BaseValue, int MaxValue, int PointSlotCount);

    public abstract Meta GetMeta(MonoEntity entity);
    public abstract int CurrentValue(MonoEntity entity);

    public bool IncreaseLevel(MonoEntity entity, int amount) => false;
    public int GetMaxLevel(MonoEntity entity) => GetMeta(entity).PointSlotCount;

    /// <summary>The number of points that were spent to reach a value.</summary>
    public static int GetLevelFromValue(int value, Meta meta)
    {
        var range = meta.MaxValue - meta.BaseValue;
        return meta.PointSlotCount * (value - meta.BaseValue) / (range < 2 ? 1 : range);
    }
}
