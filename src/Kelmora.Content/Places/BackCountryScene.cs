using Kelmora.Foundation;

namespace Kelmora.Content.Places;

/// <summary>
/// The scene with the south of the land, beyond the bases. It is loaded when the view first comes near.
/// </summary>
internal static class BackCountryScene
{
    private const float Width = 400;

    /// <summary>
    /// The edge of the back country toward the bases, and the width of the border before it. The scene is loaded when
    /// the view reaches the border. Its things end at 70, so that they don't appear while the player looks from a base.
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

    /// <summary>Adds the area that loads the scene when the view comes near.</summary>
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
