using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Units;

/// <summary>
/// The player's soldiers, the hero first, and the orders given to them. Every frame each soldier gets the one that
/// suits him best.
/// </summary>
public partial class Squad : Component, IEntityPosition, ISerializable
{
    public AudioClipBundle? Sound_IssueMove;
    public AudioClipBundle? Sound_IssueAttack;
    public AudioClipBundle? Sound_IssueInteract;

    /// <summary>Noted by authors; the squad itself does not ask.</summary>
    public Modes Mode;

    /// <summary>The player aims by hand.</summary>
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

    /// <summary>The first who stands, or the hero while nobody does. His place is the squad's.</summary>
    public ESoldier? Leader => _soldiers.Find(static soldier => !soldier.IsDead) ?? (_soldiers is [var hero, ..] ? hero : null);

    /// <summary>The areas that hear of the squad's coming and going.</summary>
    public PolygonHitCollection<ZoneRegion> Zones { get; } = new();

    public bool IsExploreMode => _exploreModeRef > 0;
    public Vector3 Position => GetPosition();
    public bool IsGarrisoned => Leader is { IsGarrisoned: true };

    /// <summary>Nobody stands any more.</summary>
    public bool IsDown => _soldiers.TrueForAll(static soldier => soldier.IsDead);

    /// <summary>Nobody is at anything.</summary>
    public bool IsIdle => _soldiers.TrueForAll(static soldier => soldier.Task is null or TaskTwinStick or { State: Task.States.Cancelled });

    /// <summary>The vehicle in which somebody of the squad sits.</summary>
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

    /// <summary>What the view goes with out in the land.</summary>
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

    /// <summary>Puts the squad into a beacon, or out into the world again.</summary>
    public void SetGarrisoned(EBaseActivator? activator)
    {
        IEntityContainer? container = activator is null ? World : activator;
        foreach (var soldier in _soldiers)
            if (!ReferenceEquals(soldier.Container, container))
                soldier.SetContainer(container);
    }

    /// <summary>Counted. Its mission shows the way while the player steers the squad.</summary>
    public void RegisterExploreActivation(bool enable)
    {
        var was = IsExploreMode;
        _exploreModeRef += enable ? 1 : -1;
        if (IsExploreMode != was)
            Mission?.RegisterShowIndicators(IsExploreMode);
    }

    /// <summary>Of the orders only the lasting one is saved; soldiers inside a beacon go back into it by their own records.</summary>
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
