using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Bases;

/// <summary>A building that is being built on free ground, and is paid for already.</summary>
public sealed class PlacedSiteTests
{
    [Fact]
    public void A_site_on_free_ground_is_in_the_same_place_after_a_restart()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.Run(14, 20);
        var ground = FindGround();
        ground.RequiredLevel = 0;
        ground.BaseSegment!.Activators[0].Construction.ForceBuildPoints();
        game.RunUntil(() => ground.IsActive);
        var mint = Place(ground, new(-2, 0, 1));
        Assert.Same(AuthoredGame.Play.Squad!.Leader!.Transform, AuthoredGame.Play.Camera!.GetFollowTarget());
        var (place, forward) = (mint.Position, mint.Transform.Forward);
        AuthoredGame.Play.Squad.WarpToPosition(ground.Transform.PointToWorld(new(3, 0, -3)));

        game.Close(TimeSpan.Zero);
        game.Start();

        Check();
        // The house that is loaded is not new: the squad makes no room for it.
        Assert.True(FindGround().GetContains(AuthoredGame.Play.Squad!.Position));
        Assert.Empty(AuthoredGame.Play.Squad.Tasks);
        // When that save is loaded over a later state, the later site is gone, and so is its price.
        FindGround().RegisterActivation(true);
        Assert.NotNull(Place(FindGround(), new(2, 0, -3)));
        MainThread.Enter();
        game.Finish(AuthoredGame.Game.LoadGame(AuthoredGame.Game.SaveLoader.GetPrimarySlot()).AsTask());
        Check();
        Assert.Empty(game.Log.Errors);

        void Check()
        {
            var sites = new List<EBuildingConstruction>();
            FindGround().BaseSegment!.GetBelow(sites);
            var unfinished = Assert.Single(sites, site => site.Instance?.Type == Buildings.Find("Mint").Type).Instance!;
            Assert.True(Vector3.Distance(place, unfinished.Position) < 0.1f, $"{place} became {unfinished.Position}");
            Assert.Equal(1, Vector3.Dot(forward, unfinished.Transform.Forward), 0.01f);
        }
    }

    /// <summary>Houses leave no way between full rows, and behind the planks the land falls away.</summary>
    [Fact]
    public void A_squad_on_free_ground_makes_room_for_a_house_whose_door_faces_the_base()
    {
        using var game = new AuthoredGame();
        game.Start();
        var (ground, world) = (FindGround(), AuthoredGame.Play.World!);
        ground.BaseSegment!.Activators[0].Construction.ForceBuildPoints();
        game.EndStory();
        world.Squad!.WarpToPosition(ground.Transform.Position);
        // The player came by keys, and has let them go.
        world.Squad.SetTwinStickMode();
        ground.RegisterActivation(true);
        var door = Place(ground, new(-2, 0, 1), 0).Transform.PointToWorld(new(0, 0, 4));
        Assert.InRange(ground.Transform.Position.Y - world.TerrainSystem!.GetHeightAt(door), 0, 1);
        // The squad goes to a place with room for both soldiers.
        game.RunUntil(() => world.Squad.Tasks is [] && !ground.GetContains(world.Squad.Position), 20);
    }

    private static EBuilding Place(BaseBuildArea ground, Vector3 place, int orientation = 1)
    {
        var placement = AuthoredGame.Play.PlacementManager!;
        AuthoredGame.Play.Deliver(Buildings.Find("Mint").Type!.Cost);
        placement.BeginPlacement(Buildings.Find("Mint"), null);
        // The camera follows the building, as it does while a finger places it.
        AuthoredGame.Play.Camera!.SetFollowTarget(placement.Instance!.Transform, default, default, autoCancel: true);
        placement.SetLocation(ground.Transform.PointToWorld(place), orientation);
        return placement.PerformPlacement().Instance!;
    }

    private static BaseBuildArea FindGround()
    {
        var grounds = new List<BaseBuildArea>();
        AuthoredGame.Play.World!.GetBelow(grounds);
        return grounds[0];
    }
}
