using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Missions;

public sealed class SupplyTests : IDisposable
{
    private readonly GameWorld _game = new();
    private readonly StoreItem _first = Item("first"), _second = Item("second"), _third = Item("third"), _common = Item("common");
    private MissionSupplyDrop _supply = null!;

    public SupplyTests()
    {
        Texts.Add("en/supply", "Loop(!IsActivated($SupplyDrop)) { Wait(0.2); } DeliverReward(); Wait(1); !SetMissionComplete();");
        _game.Extend = world =>
        {
            var play = world.GetAbove<Play>()!;
            (play.Store_Play, play.Store_Inventory) = (play.SceneObject.Add<StoreContext_Play>(), play.SceneObject.Add<StoreContext_Inventory>());
            play.Store_Play.AvailableItems = [_common];
            play.Store_Inventory.AvailableItems = [_first, _second, _third];
            var system = world.MissionSystemV2 = new SceneObject("Missions", world.SceneObject).Add<MissionSystemV2>();
            _supply = new SceneObject("supply", system.SceneObject).Add(new MissionSupplyDrop
            {
                FileId = "supply", Routine = new("supply"), AutoActivate = false, Difficulty = 0, RewardItems = [_common, _first, _second, _third],
                RequiredBusy = new BusyReference { Importance = 20 }, SustainedBusy = new BusyReference { Importance = 1 },
                SupplyDropTemplate = new SceneObject("Chest").Add<EActivatablePickup>(),
            });
        };
        _game.Start();
    }

    private MissionSupplyDrop.SupplyInstance? Drop => _game.World.MissionSystemV2!.GetMissionInstance(_supply) as MissionSupplyDrop.SupplyInstance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_supply_drop_waits_its_turn_stays_a_while_and_makes_room_for_the_next()
    {
        var shown = new Busy(Busy.Id_Conversation);
        Run(660);
        Assert.Null(Drop);
        shown.Dispose();
        Run(31);
        var drop = Drop!;
        Assert.True(drop.SupplyPickup.IsAlive());
        Assert.Equal(1, BusyChannel.Default.CurrentBusyId);
        Assert.InRange(drop.ExpireDuration.TotalMinutes, 5, 10);
        Assert.InRange((drop.ExpireDuration - drop.Timer).TotalSeconds, 0, 31);

        var chest = drop.SupplyPickup;
        Run(drop.Timer.TotalSeconds + 1);
        Assert.Equal((null, false, 0), (Drop, chest.IsAlive(), BusyChannel.Default.CurrentBusyId));
        Run(601);
        Assert.NotNull(Drop);
        Assert.NotSame(drop, Drop);
    }

    /// <summary>
    /// Items that the hero can own once are given one after the other. Items without a limit can be given at any time.
    /// </summary>
    [Fact]
    public void An_item_that_can_be_owned_once_is_given_once()
    {
        var (bag, common) = (_game.Play.Store_Inventory!, _game.Play.Store_Play!);
        for (var taken = 1; taken <= 6; taken++)
        {
            while (Drop is null)
                Run(10);
            Drop!.SupplyPickup!.SetActivated(true);
            Run(0.6);
            // The squad takes up the mission although it is nearly over.
            Drop.ForceReactivateMission();
            Run(3);
            Assert.Null(Drop);
            var owned = Array.ConvertAll([_first, _second, _third], item => bag.GetPurchase(item).TiersPurchased);
            Assert.Equal(taken, owned.Sum() + common.GetPurchase(_common).TiersPurchased);
            Expect.AtLeast(owned[0], owned[1]);
            Expect.AtLeast(owned[1], owned[2]);
            Expect.AtMost(owned[0], 1);
        }
    }

    [Fact]
    public void After_a_restart_a_supply_drop_lies_in_its_place_with_the_time_that_was_left()
    {
        while (Drop is null)
            Run(10);
        Run(Drop.Timer.TotalSeconds - 120);
        var place = Drop.Position;
        _game.Game.SaveGame();
        _game.Start();
        Run(1);
        Assert.InRange(Drop!.Timer.TotalSeconds, 118, 120);
        Assert.Equal((place, 1), (Drop.Position, BusyChannel.Default.CurrentBusyId));

        // A drop that was emptied does not return, and the next one counts as never taken up.
        Drop.RegisterParticipant(new SceneObject().Add<Squad>(), true);
        Drop.IsDelivered = true;
        _game.Game.SaveGame();
        _game.Start();
        Run(1);
        Assert.Equal((null, 0), (Drop, BusyChannel.Default.CurrentBusyId));
        Assert.False(_supply.WasTakenUp);
    }

    private void Run(double seconds) => _game.Run(seconds, 10);

    private static StoreItem Item(string name) =>
        new() { Name = name, FileId = name, Configuration = new() { MaxTierCount = name == "common" ? 0 : 1, Overrides = [new()] } };
}
