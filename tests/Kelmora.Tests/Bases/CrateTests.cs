using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Store;
using Kelmora.Tests.Game;
using static Kelmora.Bases.BaseSegment.Modes;

namespace Kelmora.Tests.Bases;

public sealed class CrateTests
{
    private static WorldTime Seconds(double seconds) => new() { Time0 = TimeSpan.FromDays(1), Time1 = TimeSpan.FromDays(1) + TimeSpan.FromSeconds(seconds) };

    [Theory]
    [InlineData(9, false, 0, 0)]
    [InlineData(60, false, 0, 1)]
    [InlineData(60, true, 12, 0)]
    public void A_factory_builds_while_there_is_room_and_otherwise_keeps_one_crate_at_most(double seconds, bool builds, int slots, int arrived)
    {
        using var world = new BaseWorld(Activated).Start();
        var crate = new SceneObject("crate").Add<ECrate>();
        crate.Type = new BuildingType { Name = "Crate", Keywords = ["Crate"] };
        var entry = new SceneObject("entry", world.Base.SceneObject).Add<ESlotCrateEntry>();
        entry.SetContainer(world.Base);
        for (var i = 0; i < slots; i++)
            BaseWorld.AddSlot(world.Base, $"c{i}", new(i, 0, 9), -1, "Crate");
        var factory =
            (EFactory)new SceneObject("factory", world.Base.SceneObject).Add(new EFactory { CrateTemplate = crate, CrateSpawnSlot = entry, BaseInterval = 10 });
        if (builds)
            factory.ConstructionTemplate = new SceneObject("site").Add<EBuildingConstruction>();
        factory.SetContainer(world.Base);
        factory.Step(Seconds(seconds));
        Assert.Equal((arrived, arrived > 0), (entry.GetBoundCount(), factory.HasCrateReady));
        // Each site needs more than one interval of charge.
        Assert.Equal(builds ? 5 : 0, world.Base.Slots.Count(slot => slot.BoundItem is EBuildingConstruction));
    }

    [Fact]
    public void The_drone_brings_crates_to_free_slots_and_they_open_into_turrets_of_the_base()
    {
        using var game = new AuthoredGame();
        game.Start();
        AuthoredGame.LightFirstBase();
        var shore = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0];
        var waits = shore.Slots.Single(slot => slot.FileId == "shore-t1");
        Assert.False(waits.HasBoundItem);
        game.Run(55, framesPerSecond: 20);
        var crate = Assert.IsType<ECrate>(waits.BoundItem);
        Expect.Less(Vector3.Distance(crate.Position, waits.Position), 0.1f);
        Assert.True(crate.CanBeOpened());

        // After a while all places for crates are taken, and the next crate waits.
        game.RunUntil(() => shore.Deliveries!.HasCrateReady && !shore.HasRoomForCrate, atMost: 300);
        crate.ForceOpen();
        var turret = Assert.IsType<ETurret>(waits.BoundItem);
        Assert.Equal(("Popgun", 0), (turret.Name, turret.SelfLevel));

        // Turrets then stand in all places that are kept for crates, so the next crate goes to another slot.
        shore.Structures.OfType<ECrate>().First(static waiting => waiting.CanBeOpened()).ForceOpen();
        game.RunUntil(() => shore.Structures.OfType<ECrate>().Any(static waiting => waiting.CanBeOpened()), atMost: 120);
        Assert.DoesNotContain(Crates.Keyword,
            Assert.IsType<ESlotBuilding>(shore.Structures.OfType<ECrate>().First(static waiting => waiting.CanBeOpened()).Slot).KeywordWhitelist);

        // Better crates hold a turret one level higher, also in a base whose plainest turrets are strong ones.
        turret.DestroySelf();
        foreach (var segment in AuthoredGame.Play.World.BaseSegmentSystem.BaseSegments)
            segment.StoreContext!.ForcePurchase(Assets.Find<StoreItem>("Better crates")!);
        MonoEntityExt.Create(Crates.Turret, waits, waits.GetPivot()).ForceOpen();
        turret = Assert.IsType<ETurret>(waits.BoundItem);
        Assert.Equal(("Popgun", 1), (turret.Name, turret.SelfLevel));
        Assert.Equal("Foghorn", Crates.Turret.SelectTurretFor(AuthoredGame.Play.World.BaseSegmentSystem.FindById("hilltop")!)?.Name);
    }
}
