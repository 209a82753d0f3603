using System.Diagnostics;
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Tests.Campaign;

// What a long game costs in memory and time, and what the player never met.
internal sealed partial class CampaignHand
{
    private static readonly TimeSpan Census = TimeSpan.FromMinutes(10);

    private TimeSpan _nextCensus = Census;
    private long _censusBegan = Stopwatch.GetTimestamp();
    private int _censusFrame;
    private bool _isMorning;

    /// <summary>Megabytes in use, and milliseconds per frame, one pair for each ten minutes.</summary>
    public List<(double Memory, double Frame)> Costs { get; } = [];

    private void TakeCensus()
    {
        CountSleepers();
        if (diary.Now < _nextCensus)
            return;
        _nextCensus = diary.Now + Census;
        var frame = Stopwatch.GetElapsedTime(_censusBegan).TotalMilliseconds / Math.Max(1, Clock.FrameCount - _censusFrame);
        var memory = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        (_censusBegan, _censusFrame) = (Stopwatch.GetTimestamp(), Clock.FrameCount);
        Costs.Add((memory, frame));
        diary.Note($"earns {World.EstimateIncomePerMinute(Owner.StandardResource):#,0} a minute, {memory:0} MB, {frame:0.00} ms a frame; "
            + string.Join("; ",
                World.BaseSegmentSystem!.ActiveSegments.Select(segment =>
                    $"{segment.Configuration.Name} {segment.Level + 1}: {Describe(segment)} ({DescribeWages(segment)})")));
    }

    private void CountSleepers()
    {
        var isMorning = World.TimeOfDay!.Time < 180;
        if (isMorning != _isMorning)
            diary.Note($"{World.ZombieSystem!.Zombies.AsSpan().ToArray().Count(static zombie => !zombie.IsFree && !zombie.IsDead)} sleepers "
                + $"at {(isMorning ? "midnight" : "noon")}");
        _isMorning = isMorning;
    }

    /// <summary>The income of a base in a minute, by its sources.</summary>
    private static string DescribeWages(BaseSegment segment) => string.Join(" ", segment.Structures.OfType<IEntityIncome>()
        .GroupBy(structure => structure is ETurret ? "turrets" : ((EBuilding)structure).Type!.Name)
        .Select(kind => $"{kind.Key} {kind.Sum(structure => structure.GetIncomePerMinute().Amount):#,0}"));

    /// <summary>Notes everything in the game that this player never saw.</summary>
    public void ListMissed()
    {
        Tell("turrets",
            Owner.TurretTypes!.Where(turret =>
                (turret != Turrets.Riveter || !diary.Has("Quarry lit")) && Owner.World!.ChallengeSystem!.GetTurretStats((TurretType)turret.Type!) is null)
                .Select(turret => turret.Type!.Name));
        Tell("buildings", Owner.BuildingTypes!.Where(building => !diary.Has($"building {building.Type!.Name}")).Select(building => building.Type!.Name));
        var missing = new List<string?>();
        foreach (var store in (StoreContext[])[Owner.Store_Play!, Owner.Store_Inventory!, Bases[0].StoreContext!])
        {
            var items = new List<StoreItem>();
            store.GetItems(items);
            // Some items cannot be bought, but are found or won.
            missing.AddRange(items.Where(item => item.MaskId != StoreItems.BonusMask && !store.GetPurchase(item).IsPurchased && !diary.Has($"item {item.Name}"))
                .Select(item => item.Name));
        }
        Tell("items", missing);
        Tell("missions",
            World.MissionSystemV2!.AllMissions.Where(mission => !diary.Has($"mission {mission.SceneObject.Name} done"))
                .Select(mission => mission.SceneObject.Name));
        Tell("zones", World.Zones.Where(zone => !diary.Has($"zone {zone.SceneObject.Name}")).Select(zone => zone.SceneObject.Name));
        Tell("vehicles", World.Entities.OfType<EVehicle>().Where(vehicle => !vehicle.IsActivated).Select(vehicle => vehicle.SceneObject.Name));
        var killed = World.ChallengeSystem!.Statistics.ZombiesKilled;
        Tell("sleepers",
            World.ZombieSystem!.Templates.Where((_, index) => index >= killed.Length || killed[index] == 0).Select(kind => kind.SceneObject.Name).Distinct());

        void Tell(string what, IEnumerable<string?> names) => diary.Note($"never met of the {what}: {string.Join(", ", names)}");
    }
}
