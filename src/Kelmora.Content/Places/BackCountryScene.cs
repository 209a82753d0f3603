using Kelmora.Foundation;

namespace Kelmora.Content.Places;

/// <summary>The south of the land, beyond the bases: brought in when the view first comes near.</summary>
internal static class BackCountryScene
{
    private const float Width = 400;

    /// <summary>
    /// Where the view begins to load the scene, and how wide that border is. The things end at 70; whoever looks from a base does not see them come.
    /// </summary>
    private const float Edge = 78, Border = 16;

    public static IEnumerable<object?> Build(Scene scene)
    {
        if (Game.Instance is not { Play.World.TerrainSystem: { } land })
            yield break;
        var places = new StarterPlaces(land);
        foreach (var step in places.BuildBackCountry())
            yield return step;
        scene.Add(places.Root);
    }

    /// <summary>Waits for the view.</summary>
    public static void AddLoader(World world)
    {
        var area = new SceneObject("Back country", world.SceneObject);
        area.Transform.Position = new(Width / 2, 0, 0);
        area.Add(new PolygonSceneLoader
        {
            Scene = new SceneReference(SceneGuids.BackCountry),
            Nodes =
            [
                new(new(-Width / 2, Edge), new(0, Border)), new(new(Width / 2, Edge), new(0, Border)),
                new(new(Width / 2, 0)), new(new(-Width / 2, 0)),
            ],
        });
    }
}
