using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>Makes crates at intervals: in free slots of its base, or in the slot where a drone fetches them.</summary>
public partial class EFactory : MonoEntity, IEntitySlotted, ISystemUpdatable, ISerializable
{
    private const int MostPasses = 20;
    private const float QuickInterval = 10;
    private const int MostOwed = 8;

    /// <summary>A slot that must hold something for the factory to work; null when the factory needs none.</summary>
    public ESlotBase? PowerSlot;

    public ESlotBase? CrateSpawnSlot;
    public ESlotItem[] TurretSlots = [];
    public MonoEntity? ItemTemplate;
    public ESlottable? CrateTemplate;

    /// <summary>The building site in which crates grow in free slots. Without one, they appear in the spawn slot.</summary>
    public EBuildingConstruction? ConstructionTemplate;

    /// <summary>Seconds between crates.</summary>
    public float BaseInterval = 10;

    /// <summary>Seconds that already count towards the first crate.</summary>
    public float HeadStart { init => _spawnCharge = value; }

    private float _spawnCharge;

    // Crates that were on their way when the game was saved. They come again at once after loading.
    private int _owed;

    public TimedEvent SpawnTime { get; set; }

    /// <summary>Seconds until the next crate sets out; 0 when the crate only waits for room.</summary>
    public float TimeToCrate => MathF.Max(GetInterval() - _spawnCharge, 0);

    /// <summary>True when a crate is finished, and waits for room or is being carried.</summary>
    public bool HasCrateReady => FindWay().Exists(static place => place.HasBoundItem);

    private bool IsWorking => Segment is { IsPowered: true } && (PowerSlot is null || PowerSlot.HasBoundItem);

    public ESlotBase? GetSlot() => PowerSlot;

    /// <summary>The index of a free slot for turrets; -1 when there is none.</summary>
    public int GetUnoccupiedSlotId()
    {
        for (var i = 0; i < TurretSlots.Length; i++)
            if (TurretSlots[i] is { IsLive: true, IsCapped: false })
                return i;
        return -1;
    }

    public override void SetContainer(IEntityContainer? container)
    {
        World?.RegisterUpdatable(this, false);
        base.SetContainer(container);
        World?.RegisterUpdatable(this, true);
    }

    public void Step(in WorldTime time)
    {
        _spawnCharge += time.DeltaTime;
        var interval = GetInterval();
        if (IsWorking && Play is { Configuration.DisableCrates: false })
        {
            if (_owed > 0)
                foreach (var place in FindWay())
                    if (_owed > 0 && Spawn(place))
                        _owed--;
            for (var pass = 0; pass < MostPasses && _spawnCharge > interval; pass++)
                if (!Build(interval, time))
                {
                    if (!Spawn(CrateSpawnSlot))
                        break;
                    _spawnCharge -= interval;
                }
        }
        // The interval can be shortened for a while. A dark base keeps the time that counts towards the long interval.
        _spawnCharge = MathF.Min(_spawnCharge, IsWorking ? interval : GetLongInterval());
    }

    /// <summary>Sends the next crate at once.</summary>
    public void Hurry() => _spawnCharge = GetLongInterval();

    /// <summary>Saves the time towards the next crate, and how many crates are on their way into the base.</summary>
    public void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite(sizeof(float)))
            return;
        var way = FindWay();
        var (charge, count) = (_spawnCharge, _owed + way.FindAll(static place => place.HasBoundItem).Count);
        scope.Serialize(ref charge);
        scope.SerializeVariant(ref count);
        if (!scope.IsReading)
            return;
        foreach (var place in way)
            place.BoundItem?.DestroySelf();
        _spawnCharge = charge > 0 ? MathF.Min(charge, GetLongInterval()) : 0;
        _owed = Math.Clamp(count, 0, MostOwed);
    }

    /// <summary>The slots that hold crates on their way: the drones that fetch them, and the slot where they arrive.</summary>
    private List<ESlotBase> FindWay()
    {
        List<ESlotBase> way = [];
        if (CrateSpawnSlot is null)
            return way;
        foreach (var slot in Segment?.Slots ?? [])
            if (slot is EDrone drone && ReferenceEquals(drone.CrateEntry, CrateSpawnSlot))
                way.Add(drone);
        way.Add(CrateSpawnSlot);
        return way;
    }

    private float GetInterval() => Play is { Configuration.QuickCrates: true } ? MathF.Min(GetLongInterval(), QuickInterval) : GetLongInterval();

    private float GetLongInterval()
    {
        var factor = Segment?.StoreContext?.State.CrateSpawnRateFactor ?? 1;
        return factor > 0 ? BaseInterval / factor : BaseInterval;
    }

    /// <summary>
    /// Begins a crate in a slot that accepts one. Time beyond the interval already counts towards building the crate.
    /// </summary>
    private bool Build(float interval, in WorldTime time)
    {
        if (ConstructionTemplate is null || CrateTemplate is not EBuilding crate || Segment is not { } segment
            || MonoEntityFilter.FindBest(segment.Slots, TurretSlotScore.Require(Position, crate, CrateSpawnSlot, -1)) is not { } slot)
            return false;
        _spawnCharge -= interval;
        var site = EBuildingConstruction.BeginConstruct(ConstructionTemplate, slot, crate);
        if (_spawnCharge > 0)
            site.ForceStep(time.WithDelta(_spawnCharge));
        return true;
    }

    private bool Spawn(ESlotBase? place)
    {
        if (place is not { IsCapped: false } slot || CrateTemplate is null || Container is null)
            return false;
        var crate = MonoEntityExt.Create(CrateTemplate, Container, slot.GetPivot());
        crate.BindToSlot(slot, animateBind: false);
        crate.Slottable.BeginAnimation(EntitySlottable.Animations.Spawn);
        return true;
    }
}
