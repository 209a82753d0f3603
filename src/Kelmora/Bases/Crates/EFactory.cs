using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>Makes crates as time goes by: in free slots of its base, or in the one that a drone fetches them from.</summary>
public partial class EFactory : MonoEntity, IEntitySlotted, ISystemUpdatable, ISerializable
{
    private const int MostPasses = 20;
    private const float QuickInterval = 10;
    private const int MostOwed = 8;

    /// <summary>Must hold something for it to work.</summary>
    public ESlotBase? PowerSlot;

    public ESlotBase? CrateSpawnSlot;
    public ESlotItem[] TurretSlots = [];
    public MonoEntity? ItemTemplate;
    public ESlottable? CrateTemplate;

    /// <summary>With it crates grow in the slots that want them.</summary>
    public EBuildingConstruction? ConstructionTemplate;

    /// <summary>Seconds from one crate to the next.</summary>
    public float BaseInterval = 10;

    /// <summary>Seconds that count towards the first crate before anything has happened.</summary>
    public float HeadStart { init => _spawnCharge = value; }

    private float _spawnCharge;

    // Crates that were on their way when the game was left. They come again, and cost no time.
    private int _owed;

    public TimedEvent SpawnTime { get; set; }

    /// <summary>Until the next crate sets out, in seconds; 0 when it only waits for room.</summary>
    public float TimeToCrate => MathF.Max(GetInterval() - _spawnCharge, 0);

    /// <summary>One is made already, and waits for room or is carried.</summary>
    public bool HasCrateReady => FindWay().Exists(static place => place.HasBoundItem);

    private bool IsWorking => Segment is { IsPowered: true } && (PowerSlot is null || PowerSlot.HasBoundItem);

    public ESlotBase? GetSlot() => PowerSlot;

    /// <summary>-1 when there is none.</summary>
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
        // Crates may be quick for a while: a base that is dark meanwhile loses none of its time.
        _spawnCharge = MathF.Min(_spawnCharge, IsWorking ? interval : GetLongInterval());
    }

    /// <summary>The next crate sets out at once.</summary>
    public void Hurry() => _spawnCharge = GetLongInterval();

    /// <summary>The time towards the next crate, and how many are on their way into the base.</summary>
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

    /// <summary>What holds crates on their way: the drones that fetch them, and the place where they arrive.</summary>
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

    /// <summary>Begins a crate where one is wanted. What is left of the time goes into it at once.</summary>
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
