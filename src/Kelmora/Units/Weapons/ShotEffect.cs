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

    /// <summary>Removes what shows a shot that has left the list.</summary>
    protected virtual void Release(T instance) { }

    /// <summary>The pose from which a shot flies: along the muzzle, or straight to the target if the direction is overwritten.</summary>
    protected static MuzzlePose Aim(MuzzlePose source, Vector3 target, bool overwriteDirection) =>
        overwriteDirection ? source with { Rotation = Turn.Look(target - source.Position) } : source;

    /// <summary>The time of a hit at a distance along a stretch that the shot has flown since an earlier time.</summary>
    protected static float GetHitTime(float distance, float length, float oldTime) =>
        oldTime + Scalar.Clamp01(distance / length) * (Clock.Time - oldTime);
}
