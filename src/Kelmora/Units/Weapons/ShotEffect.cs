namespace Kelmora.Units;

/// <summary>A shot effect that keeps its shots in a list of their own kind.</summary>
public abstract class ShotEffect<T> : ShootEffect where T : ShootEffect.Instance
{
    protected List<T> Instances { get; } = [];

    public sealed override int Count => Instances.Count;

    public sealed override Instance GetInstance(int index) => Instances[index];

    public sealed override void Remove(Instance instance)
    {
        if (instance is T own && Instances.Remove(own))
            Release(own);
    }

    /// <summary>Takes away what shows a shot that has left the list.</summary>
    protected virtual void Release(T instance) { }

    /// <summary>Sets a shot up to fly along the muzzle; re-aimed, straight to the target.</summary>
    protected static MuzzlePose Aim(MuzzlePose source, Vector3 target, bool overwriteDirection) =>
        overwriteDirection ? source with { Rotation = Turn.Look(target - source.Position) } : source;

    /// <summary>When a hit so far along a stretch happened, between two times.</summary>
    protected static float GetHitTime(float distance, float length, float oldTime) =>
        oldTime + Scalar.Clamp01(distance / length) * (Clock.Time - oldTime);
}
