/*
 * Fills the starter land with its bases, the things along the first road, and the woods. Build is
 * an iterator that does a part of the work whenever the caller asks for the next step, so nothing
 * exists until it is enumerated. Stand puts a thing on the land and Put places it relative to a
 * parent, and every mesh ends up in Put. Random choices all come from one generator with a fixed
 * seed, so the order of the steps decides where things land.
 */
using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

/// <summary>What stands on the starter land: three bases, the road with its wrecks, woods and stones.</summary>
internal sealed class StarterPlaces
{
    /// <summary>
    /// IsFree adds 1 to this, so plants grow only from a height of -0.4 up.
    /// </summary>
    private const float WaterLine = -1.4f;
    private const int PlantCount = 5200;
    private const int PlantsPerStep = 400;

    private readonly SceneObject _root = new("Places");
    private readonly HTerrainData _land;
    private readonly Material[] _surface;
    /// <summary>
    /// Roadside and woods share this sequence. A draw added to the first also changes every plant
    /// of the second.
    /// </summary>
    private readonly Random _random = new(11);

    public StarterPlaces(HTerrainData land)
    {
        _land = land;
        var glowing = new Material("Lit");
        glowing.SetFloat("_Glow", 1);
        // All meshes share these two materials, so a change to one of them shows on everything
        // here.
        _surface = [new Material("Lit"), glowing];
    }

    public SceneObject Root => _root;

    /// <summary>Puts everything in its place, in steps.</summary>
    public IEnumerable<object?> Build()
    {
        BuildHeldBase(StarterLand.Shore);
        BuildDeadBase(StarterLand.Hilltop, 40);
        BuildDeadBase(StarterLand.Ridge, -70);
        yield return null;
        BuildRoadside();
        yield return null;
        // Passes on the pauses of the inner iterator, so that planting is spread over many steps
        // too.
        foreach (var step in PlantWoods())
            yield return step;
    }

    private void BuildHeldBase(LandPlan.Pad pad)
    {
        // The platform is the parent of all that follows, so the places below are relative to its
        // middle and not to the land.
        var floor = Stand(Machines.Platform(9, isHeld: true), pad.Place, 0);
        Put(floor, Machines.Bunker(isHeld: true), new(-2.8f, 0.28f, 2.6f), 204);
        foreach (var (place, yaw) in ((Vector3, float)[])[(new(4.2f, 0.28f, -3.4f), 120), (new(-4.6f, 0.28f, -3.6f), 230)])
        {
            var foot = Put(floor, Machines.TurretFoot(), place, 0);
            // Sentry sits on the head, a child of the foot, so that only the head turns.
            Put(foot, Machines.TurretHead(), new(0, 1.5f, 0), yaw).Add<Sentry>();
        }
        for (var corner = 0; corner < 6; corner++)
        {
            var lamp = new SceneObject("Lamp", floor);
            // The lamps hang at 30, 90, 150, 210, 270 and 330 degrees, 8.6 from the middle and 2.2
            // above the platform's origin.
            lamp.Transform.LocalPosition = Turn.Euler(0, corner * 60 + 30, 0).Rotate(new(0, 2.2f, 8.6f));
            lamp.Add<Lamp>();
        }
        var soldier = Figures.Soldier(Palette.Squad);
        Put(floor, soldier, new(0.8f, 0.28f, -3.9f), 170).Transform.LocalScale = new Vector3(1.25f);
        Put(floor, soldier, new(2, 0.28f, -2.4f), 150);
        Put(floor, soldier, new(-1.2f, 0.28f, -3.1f), 200);
    }

    /// <summary>Dark, with its turret fallen.</summary>
    private void BuildDeadBase(LandPlan.Pad pad, float yaw)
    {
        var floor = Stand(Machines.Platform(8, isHeld: false), pad.Place, yaw);
        Put(floor, Machines.Bunker(isHeld: false), new(-2, 0.28f, 2.4f), 200);
        var foot = Put(floor, Machines.TurretFoot(), new(3.6f, 0.28f, -2.4f), 0);
        // The head sits lower than on a held base and off its centre. Put knows only a yaw, so the
        // full tilt replaces it afterwards.
        Put(foot, Machines.TurretHead(), new(0.4f, 1.25f, 0), 75).Transform.LocalRotation = Turn.Euler(24, 75, 14);
    }

    private void BuildRoadside()
    {
        var road = StarterLand.Plan.Roads[0].Line;
        Mesh[] zombies = [Figures.Zombie(40), Figures.Zombie(41), Figures.Zombie(43)];
        // Walks the road piece by piece. A road with fewer than two points gets nothing.
        for (var i = 0; i + 1 < road.Length; i++)
        {
            var (from, to) = (road[i], road[i + 1]);
            var along = Vector2.Normalize(to - from);
            // Points to the right of the way: for a road along +Z, (0, 1) becomes (1, 0).
            var side = new Vector2(along.Y, -along.X);
            // The arguments are x before z because a yaw of 0 looks along +Z. A road along +X
            // gives 90.
            var yaw = MathF.Atan2(along.X, along.Y) * Scalar.ToDegrees;
            Stand(Machines.Pylon(), Vector2.Lerp(from, to, 0.5f) + side * 7, yaw + 90);
            // Every second piece has a wreck, and the colours take turns: pieces 0 and 4 get
            // Danger, piece 2 gets Squad. The index also changes the seed, so the wrecks differ.
            if (i % 2 == 0)
                Stand(Machines.Wreck(31 + i, i % 4 == 0 ? Palette.Danger : Palette.Squad), Vector2.Lerp(from, to, 0.3f) + side * 1.2f, yaw + 25);
            // The first three pieces of the road stay free of zombies.
            if (i < 3)
                continue;
            // Seven zombies stand within 4.5 in x and 3 in z of a point 40 percent along the
            // piece, and their yaw lies between 250 and 290.
            for (var n = 0; n < 7; n++)
                Stand(zombies[n % zombies.Length], Vector2.Lerp(from, to, 0.4f) + new Vector2(Spread(9), Spread(6)), 270 + Spread(40));
        }
    }

    private IEnumerable<object?> PlantWoods()
    {
        Mesh[] trees = [Plants.Pine(1), Plants.Pine(2), Plants.Broadleaf(3), Plants.Broadleaf(4)];
        Mesh[] undergrowth = [Plants.Bush(5), Plants.Bush(6), Plants.Stone(7)];
        var size = _land.WorldSize.ToFloatVector2();
        for (var i = 0; i < PlantCount; i++)
        {
            // Pauses before attempts 0, 400, 800 and so on, so no single step tests more than 400
            // places.
            if (i % PlantsPerStep == 0)
                yield return null;
            var place = new Vector2(_random.NextSingle(), _random.NextSingle()) * size;
            // Two broad waves lay out the woods, and a finer, weaker pair frays their edges.
            var wood = MathF.Sin(place.X * 0.045f + 1) * MathF.Sin(place.Y * 0.05f + 2) + 0.35f * MathF.Sin(place.X * 0.13f) * MathF.Sin(place.Y * 0.11f);
            // The chance of a tree rises with the wave value: 0 gives 0.25, 0.3 gives 0.73, and
            // the clamp keeps it between 0 and 1.
            var isTree = _random.NextSingle() < Scalar.Clamp01(wood * 1.6f + 0.25f);
            // Drops 55 percent of the undergrowth before the costlier test of the place. Trees
            // skip that draw and need more room. Refused attempts aren't repeated, so PlantCount
            // is an upper limit.
            if (!isTree && _random.NextSingle() < 0.55f || !IsFree(place, isTree ? 3.2f : 1))
                continue;
            var kinds = isTree ? trees : undergrowth;
            var plant = Stand(kinds[_random.Next(kinds.Length)], place, _random.NextSingle() * 360);
            plant.Transform.LocalScale = new Vector3(0.75f + _random.NextSingle() * 0.55f);
        }
    }

    /// <summary>On dry, fairly level ground, off the roads and the bases.</summary>
    private bool IsFree(Vector2 place, float room)
    {
        var height = HeightAt(place);
        // Compares the height with points 1.5 away along x and z, and more than 1.2 of difference
        // counts as too steep.
        if (height < WaterLine + 1 || MathF.Abs(HeightAt(place + new Vector2(1.5f, 0)) - height) > 1.2f || MathF.Abs(HeightAt(place + new Vector2(0, 1.5f)) - height) > 1.2f)
            return false;
        foreach (var pad in StarterLand.Plan.Pads)
            if (Vector2.Distance(pad.Place, place) < pad.Radius + room)
                return false;
        foreach (var road in StarterLand.Plan.Roads)
            for (var i = 0; i + 1 < road.Line.Length; i++)
                if (DistanceTo(place, road.Line[i], road.Line[i + 1]) < road.Width / 2 + room + 1)
                    return false;
        return true;
    }

    private static float DistanceTo(Vector2 place, Vector2 from, Vector2 to)
    {
        var way = to - from;
        // Projects the place onto the line and clamps the result to the piece. From (0, 0) to (10,
        // 0), the place (13, 4) gives 1.3, clamped to 1, so the distance is 5 from the end. The
        // two ends must differ, because the squared length is the divisor.
        return Vector2.Distance(place, from + way * Scalar.Clamp01(Vector2.Dot(place - from, way) / way.LengthSquared()));
    }

    /// <summary>
    /// A place on the map keeps the world's z in its Y.
    /// </summary>
    private float HeightAt(Vector2 place) => _land.GetHeightAt(new(place.X, 0, place.Y));

    /// <summary>
    /// The result is centred on zero: a width of 9 gives -4.5 up to just below 4.5.
    /// </summary>
    private float Spread(float width) => (_random.NextSingle() - 0.5f) * width;

    /// <summary>
    /// Sinks the thing by 0.05, so that its foot doesn't hover where the ground is uneven.
    /// </summary>
    private SceneObject Stand(Mesh mesh, Vector2 place, float yaw) => Put(_root, mesh, new(place.X, HeightAt(place) - 0.05f, place.Y), yaw);

    private SceneObject Put(SceneObject parent, Mesh mesh, Vector3 place, float yaw)
    {
        var thing = new SceneObject(mesh.Name, parent);
        // Place and yaw are relative to the parent, so callers that pass a platform or a turret's
        // foot give offsets from it.
        thing.Transform.LocalPosition = place;
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        thing.Add(new MeshFilter { Mesh = mesh });
        thing.Add(new MeshRenderer { Materials = _surface });
        return thing;
    }
}
