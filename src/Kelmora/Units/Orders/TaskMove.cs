namespace Kelmora.Units;

/// <summary>Go there, shooting at what stands in the way.</summary>
public class TaskMove(Vector3 location, bool isTerrain = false) : Task, ITaskLocation, ITaskLocationCallback
{
    public float StopRange = 0.2f;

    public event Action<Task, Vector3>? OnLocationChanged;

    public Vector3 Location { get; protected set; } = location;

    public bool EnableCameraOffset { get; set; } = true;

    /// <summary>The place was picked on the ground.</summary>
    public bool IsTerrain { get; set; } = isTerrain;

    public override float GetTaskScore(MonoEntity? source)
    {
        if (State == States.Cancelled)
            return 0;
        return source is null || Ground.DistanceSqr(source.Position, Location) > StopRange * StopRange ? 1 : 0;
    }

    public override bool GetIsEclipsed(Task newer) => true;

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        target.SetTarget(GenericTarget.None);
        target.SetLocation(Location);
    }

    public virtual void SetLocation(Vector3 location)
    {
        Location = location;
        OnLocationChanged?.Invoke(this, location);
    }

    /// <summary>Shows a marker at the place, or lets it fade.</summary>
    public virtual void SetReticleEnabled(bool enable) { }
}
