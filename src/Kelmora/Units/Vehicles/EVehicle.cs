using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>
/// A vehicle that the squad drives: unlocked once, boarded and left like anything else that is used, and charged while it
/// stands empty.
/// </summary>
[FrameOrder(FrameOrders.Hands)]
public sealed partial class EVehicle : EUnit, IEntityContainer, IInteractableBeginEnd, CameraGame.ICameraBehaviour,
    IActivatable, ISerializable, ISystemUpdatable, IEntityHitPoints, IGarrisonTarget, IEntityOrderOnClick
{
    // How far from the middle of the vehicle a soldier stands to get in, to the side and along it.
    private const float HalfWidth = 1;
    private const float HalfLength = 2;

    public float MaxSpeed = 10;
    public float Acceleration = 2;
    public float Deceleration = 5;
    public float TurnSpeed = 10;
    public ResourceSet UnlockCost;
    public ResourceSet RepairCost;

    /// <summary>The places of the driver's seat and of the others, in the order in which passengers get in.</summary>
    public Vector3[] Seats = [default];

    public List<Transform> Wheels = [];
    public float WheelRadius = 1.6f;

    /// <summary>The models of the vehicle: repaired, and before its repair.</summary>
    public SceneObject? Whole, Wreck;

    public AudioClipBundle? EngineSound;
    public AudioClipBundle? ZombieThud;
    public ImpactEffect? HitImpact;

    private readonly List<MonoEntity> _passengers = [];

    public Task? Task { get; private set; }

    public bool HasPassengers => _passengers.Count > 0;

    /// <summary>Whether a passenger has a seat, and so can be seen: there may be more passengers than seats.</summary>
    public bool HasSeat(MonoEntity passenger) => _passengers.IndexOf(passenger) is >= 0 and var place && place < Seats.Length;

    /// <summary>True when the vehicle is unlocked and repaired.</summary>
    public bool IsActivated => _isRepaired && _isUnlocked;

    /// <summary>Also registers the vehicle for the slow steps of the world.</summary>
    public override void RegisterSelf(bool enable)
    {
        base.RegisterSelf(enable);
        World?.RegisterCoarseUpdatable(this, enable);
    }

    /// <summary>The point beside the vehicle that is nearest to the unit.</summary>
    public Vector3 GetInteractPosition(MonoEntity? source)
    {
        if (source is null)
            return Position;
        var local = Transform.PointToLocal(source.Position);
        return Transform.PointToWorld(new(Math.Clamp(local.X, -HalfWidth, HalfWidth), 0, Math.Clamp(local.Z, -HalfLength, HalfLength)));
    }

    /// <summary>Does nothing: a unit only gets in and out.</summary>
    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }

    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        (entity as ESoldier)?.RegisterUncontrollable(enable);
        var had = HasPassengers;
        _passengers.AddRemove(entity, enable);
        if (HasPassengers != had)
            RegisterActive(HasPassengers).Forget();
    }

    /// <summary>Gives the vehicle the driver's order, which says where to drive.</summary>
    public void SetTask(Task? task)
    {
        currentTarget.Clear();
        Task?.RegisterSource(this, false);
        Task = task;
        Task?.RegisterSource(this, true);
    }

    /// <summary>Lets every passenger get out.</summary>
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
        throw new NotImplementedException("Vehicles do not report their activation.");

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
