using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Units;

/// <summary>
/// The player's soldiers, the hero first, and the orders given to them. In every frame each soldier gets the order that
/// suits him best.
/// </summary>
public partial class Squad : Component, IEntityPosition, ISerializable
{
    public AudioClipBundle? Sound_IssueMove;
    public AudioClipBundle? Sound_IssueAttack;
    public AudioClipBundle? Sound_IssueInteract;

    /// <summary>Set by authors; the squad itself does not use it.</summary>
    public Modes Mode;

    /// <summary>True while the player aims by hand, so that the soldiers choose no targets.</summary>
    [NotAuthored] public bool DisableAutoAttack;

    private readonly List<ESoldier> _soldiers = [];
    private int _exploreModeRef;

    public enum Modes
    {
        None = 0,
        CameraFollowSquad = 1,
        SquadFollowCamera = 2,
    }

    public Play? Play { get; private set; }
    public World? World => Play?.World;

    public IReadOnlyList<ESoldier> Soldiers => _soldiers;

    /// <summary>The first soldier who stands, or the hero when all have fallen. His place is the squad's place.</summary>
    public ESoldier? Leader => _soldiers.Find(static soldier => !soldier.IsDead) ?? (_soldiers is [var hero, ..] ? hero : null);

    /// <summary>The areas that are told when the squad enters or leaves them.</summary>
    public PolygonHitCollection<ZoneRegion> Zones { get; } = new();

    public bool IsExploreMode => _exploreModeRef > 0;
    public Vector3 Position => GetPosition();
    public bool IsGarrisoned => Leader is { IsGarrisoned: true };

    /// <summary>True when every soldier has fallen.</summary>
    public bool IsDown => _soldiers.TrueForAll(static soldier => soldier.IsDead);

    /// <summary>True when no soldier is busy with an order.</summary>
    public bool IsIdle => _soldiers.TrueForAll(static soldier => soldier.IsIdle);

    /// <summary>The vehicle in which soldiers of the squad sit; null on foot.</summary>
    public EVehicle? Vehicle
    {
        get
        {
            foreach (var soldier in _soldiers)
                if (soldier.Container is EVehicle { HasPassengers: true } vehicle)
                    return vehicle;
            return null;
        }
    }

    /// <summary>What the view follows out in the land: the vehicle, or else the leader.</summary>
    public MonoEntity? Front => Vehicle ?? (MonoEntity?)Leader;

    public virtual void Initialise(Play play)
    {
        Play = play;
        play.World!.RegisterOnZoneRegistered((zone, enable) => Zones.RegisterItem(zone, enable), true);
    }

    public void RegisterSolider(ESoldier soldier, bool enable) => _soldiers.AddRemove(soldier, enable);

    public Vector3 GetPosition() => Leader?.Position ?? default;
    public float GetSpeed() => Leader?.Speed ?? 0;

    public ESoldier? GetMostDeadSoldier()
    {
        foreach (var soldier in _soldiers)
            if (soldier.IsDead)
                return soldier;
        return null;
    }

    public void TryToEquip(EI_Weapon weapon)
    {
        if (_soldiers.Count > 0)
            _soldiers[0].EquipWeapon(weapon).Forget();
    }

    public void WarpToPosition(Vector3 position)
    {
        foreach (var soldier in _soldiers)
            soldier.WarpToPosition(position);
    }

    public void ForceRespawn()
    {
        foreach (var soldier in _soldiers)
            soldier.ForceRespawn();
    }

    /// <summary>Puts the squad into a beacon, or with null out into the world again.</summary>
    public void SetGarrisoned(EBaseActivator? activator)
    {
        IEntityContainer? container = activator is null ? World : activator;
        foreach (var soldier in _soldiers)
            if (!ReferenceEquals(soldier.Container, container))
                soldier.SetContainer(container);
    }

    /// <summary>
    /// Called with true when the player begins to steer the squad, and with false when he stops. Meanwhile the mission shows the way.
    /// Counted.
    /// </summary>
    public void RegisterExploreActivation(bool enable)
    {
        var was = IsExploreMode;
        _exploreModeRef += enable ? 1 : -1;
        if (IsExploreMode != was)
            Mission?.RegisterShowIndicators(IsExploreMode);
    }

    /// <summary>
    /// Saves the soldiers, and whether they choose targets themselves. Other orders are not saved; soldiers inside a beacon go back into
    /// it.
    /// </summary>
    public virtual void Serialize(JBScope scope)
    {
        if (scope.IsReading)
            ClearTasks();
        foreach (var soldier in _soldiers)
            soldier.Serialize(scope);
        using var orders = scope.CreateScope("Orders");
        orders.Serialize(ref DisableAutoAttack);
    }

    protected override void OnFrame()
    {
        if (Play is null)
            return;
        foreach (var zone in Zones.BeginUpdate(Position))
            zone.NotifyEntered(this, zone.IsEntered);
        PruneTasks();
        FallBackIfHurt();
        UpdateBestTasks();
        if (_missionTask.Value is { Mission.State: MissionInstanceV2.MissionStates.None })
            SetMission(null, forceChange: false);
    }
}
