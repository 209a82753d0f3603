using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>
/// Something that the squad drives: unlocked once, boarded and left like anything else that is used, and charged while
/// nobody sits in it.
/// </summary>
[FrameOrder(FrameOrders.Hands)]
public sealed partial class EVehicle : EUnit, IEntityContainer, IInteractableBeginEnd, CameraGame.ICameraBehaviour,
    IActivatable, ISerializable, ISystemUpdatable, IEntityHitPoints, IGarrisonTarget, IEntityOrderOnClick
{
    // How far from the middle one stands to get in, to the side and along.
    private const float HalfWidth = 1;
    private const float HalfLength = 2;

    public float MaxSpeed = 10;
    public float Acceleration = 2;
    public float Deceleration = 5;
    public float TurnSpeed = 10;
    public ResourceSet UnlockCost;
    public ResourceSet RepairCost;

    /// <summary>The driver's, and the others' in the order in which they get in.</summary>
    public Vector3[] Seats = [default];

    public List<Transform> Wheels = [];
    public float WheelRadius = 1.6f;

    /// <summary>What it looks like, and what in its place until it is repaired.</summary>
    public SceneObject? Whole, Wreck;

    public AudioClipBundle? EngineSound;
    public AudioClipBundle? ZombieThud;
    public ImpactEffect? HitImpact;

    private readonly List<MonoEntity> _passengers = [];

    public Task? Task { get; private set; }

    public bool HasPassengers => _passengers.Count > 0;

    /// <summary>Whether somebody who is aboard can be seen: there may be more of them than seats.</summary>
    public bool HasSeat(MonoEntity passenger) => _passengers.IndexOf(passenger) is >= 0 and var place && place < Seats.Length;

    /// <summary>Ready to be driven.</summary>
    public bool IsActivated => _isRepaired && _isUnlocked;

    /// <summary>Registers for the slow steps of the world as well.</summary>
    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        World?.RegisterCoarseUpdatable(this, enable);
    }

    /// <summary>The nearest point beside it.</summary>
    public Vector3 GetInteractPosition(MonoEntity? source)
    {
        if (source is null)
            return Position;
        var local = Transform.PointToLocal(source.Position);
        return Transform.PointToWorld(new(Math.Clamp(local.X, -HalfWidth, HalfWidth), 0, Math.Clamp(local.Z, -HalfLength, HalfLength)));
    }

    /// <summary>Getting in is all there is to do.</summary>
    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }

    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        (entity as ESoldier)?.RegisterUncontrollable(enable);
        var had = HasPassengers;
        _passengers.AddRemove(entity, enable);
        if (HasPassengers != had)
            RegisterActive(HasPassengers).Forget();
    }

    /// <summary>Whoever drives: the order says where to.</summary>
    public void SetTask(Task? task)
    {
        currentTarget.Clear();
        Task?.RegisterSource(this, false);
        Task = task;
        Task?.RegisterSource(this, true);
    }

    /// <summary>Everybody gets out.</summary>
    public void EjectParticipants()
    {
        using var passengers = new StaticList<MonoEntity>();
        passengers.Items.AddRange(_passengers);
        foreach (var passenger in passengers)
            if (passenger is ESoldier { Task: { } order } soldier)
            {
                order.Cancel();
                soldier.SetTask(null);
            }
    }

    public void UpdateEngineState()
    {
        if (!HasPassengers || _charge == 0)
            _engineSound.Stop();
        else if (_engineSound.IsComplete && EngineSound.IsAlive())
            _engineSound = EngineSound.Begin().RequireInstance().SetPosition(Position).SetLooping(true).Play();
    }

    void IActivatable.SetActivated(bool activated) => throw new NotImplementedException("Vehicles are unlocked and repaired, not activated.");

    void IActivatable.RegisterListener(IActivatableListener listener, bool enable) =>
        throw new NotImplementedException("Vehicles tell nobody that they are activated.");

    protected override void OnCreate()
    {
        _isRepaired = IsRepairedAtFirst;
        ShowBody();
        foreach (var wheel in Wheels)
            _wheelPlaces.Add(new(wheel.LocalPosition.X, 0, wheel.LocalPosition.Z));
        Enabled = false;
    }

    protected override void OnDestroy()
    {
        _engineSound.Stop();
        _chargeBar.Dispose();
    }
}
