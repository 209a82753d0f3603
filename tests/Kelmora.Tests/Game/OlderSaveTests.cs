using System.IO;
using Kelmora.Bases;

namespace Kelmora.Tests.Game;

public sealed class OlderSaveTests
{
    /// <summary>
    /// The stored game is from the middle of the campaign, before the land was raised, and before gifts, upgrades, hired heroes and cash
    /// machines were saved.
    /// </summary>
    [Fact]
    public void A_game_saved_by_an_earlier_version_goes_on_without_loss()
    {
        using var game = new AuthoredGame();
        using var reader = new StreamReader(typeof(OlderSaveTests).Assembly.GetManifestResourceStream("OlderSave")!);
        game.Time.UtcNow = new DateTime(2026, 1, 1, 13, 24, 1, DateTimeKind.Utc);
        Preferences.SetString("P_Save", reader.ReadToEnd());
        game.Start();

        var world = AuthoredGame.Play.World!;
        Assert.InRange(AuthoredGame.Coins, 948_481, double.MaxValue);
        Assert.Equal(20, AuthoredGame.Gems);
        Assert.Equal([4, 4, 4, 4, 1], world.BaseSegmentSystem!.BaseSegments.Select(static segment => segment.Level));
        Assert.Equal("Foghorn, Great lamp, Nailer, Popgun, Popgun, Searchlight, Sprinkler, Stapler",
            string.Join(", ",
                world.BaseSegmentSystem.BaseSegments.SelectMany(static segment => segment.Structures).OfType<ETurret>()
                    .Select(static turret => turret.Type!.Name).Order()));
        Assert.Equal(22, world.MissionSystemV2!.CompleteMissionCount);
        Assert.Equal(["journals 16", "shells 12", "coins 12", "gems 6", "barrels 0", "plants 2", "things 3", "barriers 1"],
            world.Activatables.Select(static found => $"{found!.FileId} {found.Progress}"));
        Assert.Equal(("Fog lamp", 8, 42d), (world.Soldier!.Weapon?.Name, world.Soldier.Level, world.Soldier.UncommittedXP.Amount));
        Assert.Equal("Big Ear 2, Mint 2, Mint 2, Mint 3, Mint 3, Mint 4, Mint 4, Mint 4, Mint 4, Mint 4, Mint 4, Outfitter 2, Polisher 2, Polisher 2, "
            + "Tea tent 2, Works office 0, Works office 0, Works office 0, Works office 0",
            string.Join(", ",
                world.BaseSegmentSystem.BaseSegments.SelectMany(static segment => segment.Structures).Where(static building => building is not ETurret)
                    .OfType<IEntityLevel>().Select(static building => $"{((EBuilding)building).Type!.Name} {building.Level}").Order()));
        game.Run(20, 20);
        Assert.True(world.SampleNavPosition(world.Soldier.Position, out _, 1), "The squad stands where a soldier cannot walk.");
    }
}
