using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

/// <summary>
/// Builds everything on the starter land around its bases: the road with its wrecks, a village, the shore, the back
/// country, woods and stones.
/// </summary>
internal sealed partial class StarterPlaces
{
    /// <summary>The places of the traders, which are kept free.</summary>
    public static readonly Vector2 Mine = new(188, 110), Pedlar = new(176, 190), Kiosk = new(137, 233), SwapShop = new(92, 204), FerryOffice = new(146, 240);

    private readonly SceneObject _root = new("Places"), _plants;
    private readonly HTerrainData _land;
    private readonly Material[] _surface;
    private readonly Random _random = new(11);
    private readonly List<(Vector2 Place, float Radius)> _yards = [(Mine, 7), (Pedlar, 2), (Kiosk, 3), (SwapShop, 3), (FerryOffice, 3), .. BackCountry];

    public StarterPlaces(HTerrainData land)
    {
        _land = land;
        _plants = new SceneObject("Plants", _root);
        Birds = new SceneObject("Birds", _root);
        var glowing = new Material("Lit");
        glowing.SetFloat("_Glow", 1);
        _surface = [new Material("Lit"), glowing];
    }

    public SceneObject Root => _root;

    /// <summary>
    /// The things that hide the land behind them. They have to be below the world, because they cast shadows in its
    /// fog.
    /// </summary>
    public SceneObject Walls { get; } = new("Walls");

    /// <summary>The birds over the shore and the ruins, far away from people.</summary>
    public SceneObject Birds { get; }

    /// <summary>The big wheel of the fair. The wind turns it slowly.</summary>
    public SpinOnAxis BigWheel { get; } = new() { Axis = SpinOnAxis.Axes.Z, Speed = 2.5f };

    /// <summary>Builds everything, in steps.</summary>
    public IEnumerable<object?> Build()
    {
        BuildCamp(StarterLand.Shore);
        yield return null;
        BuildRoadside();
        yield return null;
        BuildVillage();
        yield return null;
        BuildShore();
        LetBirdsFly();
        yield return null;
        BuildLandmarks();
        BuildCuriosities();
        BuildMeadows();
        yield return null;
        foreach (var step in PlantWoods())
            yield return step;
    }

    private float HeightAt(Vector2 place) => _land.GetHeightAt(new(place.X, 0, place.Y));

    private float Spread(float width) => (_random.NextSingle() - 0.5f) * width;

    private SceneObject Stand(Mesh mesh, Vector2 place, float yaw) => Put(_root, mesh, new(place.X, FootAt(mesh, place, yaw) - 0.05f, place.Y), yaw);

    /// <summary>
    /// The height at which a thing stands. On a slope, this is the height at its lowest corner, so that no foot hangs
    /// in the air. The crown of a tree doesn't count.
    /// </summary>
    private float FootAt(Mesh mesh, Vector2 place, float yaw)
    {
        const float ankle = 0.3f;
        var (turn, foot) = (Turn.Euler(0, yaw, 0), HeightAt(place));
        foreach (var point in mesh.Positions)
            if (point.Y < ankle)
                foot = MathF.Min(foot, HeightAt(place + turn.Rotate(point).XZ() * 0.9f));
        return foot;
    }

    /// <summary>
    /// Puts a thing on a place where no plant may grow. People can't walk there unless the thing is low.
    /// </summary>
    private SceneObject Claim(Mesh mesh, Vector2 place, float yaw, float radius, bool isLow = false)
    {
        _yards.Add((place, radius));
        return isLow ? Stand(mesh, place, yaw) : Block(mesh, place, yaw);
    }

    /// <summary>Does the same as <see cref="Claim"/> for a thing that soldiers can't look over.</summary>
    private void ClaimWall(Mesh mesh, Vector2 place, float yaw, float radius)
    {
        // From two units above a soldier's eyes on, nothing is visible behind it.
        const float height = 4.2f, wall = 0.9f;
        var thing = Claim(mesh, place, yaw, radius);
        var hider = new SceneObject(mesh.Name, Walls);
        hider.Transform.LocalPosition = thing.Transform.LocalPosition;
        hider.Transform.LocalRotation = thing.Transform.LocalRotation;
        var (min, max) = (mesh.Bounds.Min * wall, mesh.Bounds.Max * wall);
        hider.Add(new LOSHeightBlocker { Range = Rect.FromMinMax(min.X, min.Z, max.X, max.Z), Height = MathF.Max(height, max.Y) });
    }

    /// <summary>Puts a thing that blocks rays and soldiers.</summary>
    private SceneObject Block(Mesh mesh, Vector2 place, float yaw)
    {
        var thing = Stand(mesh, place, yaw);
        // People can pass below roofs and wings, which reach out further than the foot.
        const float foot = 0.95f;
        thing.Layer = Layers.World;
        thing.Add(new MeshCollider { Mesh = mesh });
        thing.Add(new NavObstacle { Centre = mesh.Bounds.Center, Size = mesh.Bounds.Size * foot, StopsZombies = true });
        return thing;
    }

    private SceneObject Put(SceneObject parent, Mesh mesh, Vector3 place, float yaw)
    {
        var thing = new SceneObject(mesh.Name, parent);
        thing.Transform.LocalPosition = place;
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        thing.Add(new MeshFilter { Mesh = mesh });
        thing.Add(new MeshRenderer { Materials = _surface });
        return thing;
    }
}
