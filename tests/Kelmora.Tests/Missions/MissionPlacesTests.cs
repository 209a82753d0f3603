using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

public sealed class MissionPlacesTests
{
    private const float ArmsLength = 1;
    private const float InArea = 12;

    /// <summary>Whatever a mission asks for: the squad can get there from the landing, and stand beside it.</summary>
    [Fact]
    public void Every_place_of_every_mission_can_be_walked_to()
    {
        using var game = new AuthoredGame();
        game.Start();
        var (world, corners, missing) = (AuthoredGame.Play.World!, new List<Vector3>(), new List<string>());
        foreach (var mission in world.MissionSystemV2!.AllMissions)
        {
            var places = new List<Component>();
            var things = new List<ActivatableEntity>();
            var areas = new List<PolygonGradient2D>();
            mission.GetBelow(things, includeOff: true);
            mission.GetBelow(areas, includeOff: true);
            places.AddRange(things.Where(static thing => thing.Position.XZ() != Vector2.Zero));
            places.AddRange(areas);
            foreach (var place in places)
                if (!world.SampleNavPosition(place.Transform.Position, out var hit, place is PolygonGradient2D ? InArea : ArmsLength) || !world.Navigation!.FindPath(new(141, 0, 232), hit.position, NavAgent.Human, corners))
                    missing.Add($"{mission.SceneObject.Name} {place.SceneObject.Name} {place.Transform.Position:0}, nearest {(world.SampleNavPosition(place.Transform.Position, out hit, 20) ? $"{hit.position:0.0}" : "none")}");
        }
        Assert.True(missing.Count == 0, string.Join("\n", missing));
    }
}
