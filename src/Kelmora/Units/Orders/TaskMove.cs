using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>The order to walk to a place, shooting at zombies in the way.</summary>
public class TaskMove(Vector3 location, bool isTerrain = false) : Task, ITaskLocation, ITaskLocationCallback
{
    private const float ProbeDistance = 0.5f;
    private const float ProbeRange = 1;
    private const float KeptRange = 2;
    private const float RestartedAge = 0.05f;

    public float StopRange = 0.2f;

    private InstancedBatch<InstancedReticle.Instance>.Reference _reticle;

    public event Action<Task, Vector3>? OnLocationChanged;

    public Vector3 Location { get; protected set; } = location;

    public bool EnableCameraOffset { get; set; } = true;

    /// <summary>True when the place was picked on the ground.</summary>
    public bool IsTerrain { get; set; } = isTerrain;

    public override float GetTaskScore(MonoEntity? source)
    {
        if (State == States.Cancelled)
            return 0;
        var isThere = source is ESoldier soldier ? soldier.IsAt(this)
            : source is not null && Ground.DistanceSqr(source.Position, Location) <= StopRange * StopRange;
        return isThere ? 0 : 1;
    }

    public override bool GetIsEclipsed(Task newer) => true;

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        var ahead = Ground.StepToward(source.Position, Location, ProbeDistance);
        // Otherwise, near the border of the range or between two zombies, the unit would turn to and fro without a blow.
        var isKept = target.Target.Value is { Component: ZSystem, IsAlive: true } present
            && Ground.DistanceSqr(present.GetWorldPosition(), ahead) < KeptRange * KeptRange;
        if (!isKept && source.World is { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            target.SetTarget(zombies, map.GetNearestZombieId(ahead, ProbeRange));
        target.SetLocation(GetPlace(source));
    }

    public virtual void SetLocation(Vector3 location)
    {
        Location = location;
        if (_reticle.IsValid)
            _reticle.Instance = _reticle.Instance with { Position = GetReticlePosition(), StartTime = Clock.Time - RestartedAge };
        OnLocationChanged?.Invoke(this, location);
    }

    /// <summary>Shows the marker while a soldier carries out the order; other units get none.</summary>
    public override void RegisterSource(MonoEntity source, bool enable)
    {
        base.RegisterSource(source, enable);
        var hasSoldier = false;
        foreach (var other in Sources)
            hasSoldier |= other is ESoldier;
        if (hasSoldier != _reticle.IsValid)
            SetReticleEnabled(hasSoldier);
    }

    /// <summary>Shows a marker at the place, or lets it fade.</summary>
    public virtual void SetReticleEnabled(bool enable) => ShowReticle(enable && !Silent, static reticles => reticles.MoveMarkerTemplate);

    /// <summary>Where that unit halts: at the location, or beside it when another soldier halts there.</summary>
    protected virtual Vector3 GetPlace(MonoEntity source) => source is ESoldier soldier ? soldier.GetPlaceAt(this) : Location;

    protected void ShowReticle(bool enable, Func<InstancedReticle, SceneObject?> template)
    {
        _reticle.Dispose();
        if (!enable || Sources.Count == 0 || Sources[0].World?.InstancedReticle is not { } reticles)
            return;
        _reticle = reticles.CreateInstance(template(reticles));
        if (_reticle.IsValid)
            _reticle.Position = GetReticlePosition();
    }

    private Vector3 GetReticlePosition() => IsTerrain ? Location - Vector3.UnitY : Location;
}
