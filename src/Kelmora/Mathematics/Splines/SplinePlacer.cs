namespace Kelmora.Mathematics;

/// <summary>
/// A spline with copies of a template along it, end to end. The ground below it can be blocked for walkers.
/// </summary>
public partial class SplinePlacer : SplineBase
{
    /// <summary>Which axis of the template runs along the spline.</summary>
    public enum Directions
    {
        X = 0,
        Z = 1,
    }

    public Placer Placement = Placer.Default;

    /// <summary>Whether the ground under the spline is blocked when play starts.</summary>
    public bool WriteToNavGrid = true;

    public static Vector3 GetAxisDirection(Directions dir) => dir == Directions.Z ? Vector3.UnitZ : Vector3.UnitX;

    public override void NotifyWatchers()
    {
        base.NotifyWatchers();
        GenerateInstances();
    }

    /// <summary>Places the copies again, under this object.</summary>
    public void GenerateInstances()
    {
        if (!Placement.Prefab.IsAlive())
            return;
        UpdateCacheValues();
        Placement.PerformPlacement(this, Transform);
    }

    public void ClearInstances()
    {
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
            Transform[i].SceneObject.DestroyNow();
    }
}
