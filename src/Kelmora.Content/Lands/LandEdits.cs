using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Terrain;
using ToggleRange = Kelmora.Terrain.HTE_ComponentBase.ToggleRange;

namespace Kelmora.Content.Lands;

/// <summary>
/// Makes the edits of a land for everything that people built: each road, field, pond and yard is one or two of them.
/// </summary>
internal sealed class LandEdits(LandPlan plan, WildLand wild)
{
    // The distances over which the ground beside a road or a yard changes to its height.
    private const float Shoulder = 1.2f, RoadSlope = 6, YardSlope = 9;

    // Sea level is -2 everywhere. On land near height 0, the edge of a pond's water lies this far out on its slope.
    private const float PondBed = -2.9f, PondSlope = 10, PondShallows = 3.8f;

    private readonly SceneObject _root = new("Edits");
    private readonly HTerrainLayer[] _layers = Array.ConvertAll(GroundLayers.Make().TerrainLayers, layer => layer!);

    /// <summary>The tree of edits, ready to be applied to a terrain.</summary>
    public HTEApplier Build(HTerrainSystem terrain)
    {
        foreach (var slope in plan.Slopes)
            Erode(slope);

        // The main road comes last: the others run out into it.
        for (var i = plan.Roads.Length - 1; i >= 0; i--)
            GradeRoad(plan.Roads[i]);
        foreach (var pad in plan.Pads)
            LevelYard(pad);
        foreach (var terrace in plan.Terraces)
            LevelYard(terrace);
        foreach (var pond in plan.Ponds)
            DigPond(pond);

        foreach (var field in plan.Fields)
            Plough(field);
        foreach (var bare in plan.Bares)
            Paint("Bare ground", bare.Kind, bare.Place, bare.Radius, 0.25f);
        foreach (var track in plan.Tracks)
            PaintBand("Track", GroundKind.Dirt, new Course(track.Line), track.Width / 2);
        foreach (var road in plan.Roads)
            Wear("Verge", new Course(road.Line), road.Width / 2 + 1.1f);
        foreach (var pad in plan.Pads)
            Paint("Trodden ground", GroundKind.Dirt, pad.Place, pad.Radius + 1.5f, 0.3f);
        foreach (var pad in plan.Pads)
            Paint("Yard floor", GroundKind.Base, pad.Place, pad.Radius, 0.35f);
        foreach (var road in plan.Roads)
            PaintBand("Road", GroundKind.Road, new Course(road.Line), road.Width / 2);

        var applier = _root.Add(new HTEApplier { Terrain = terrain });
        var edits = new List<HTE_ComponentBase>();
        _root.GetBelow(edits);
        foreach (var edit in edits)
            edit.UpdateBinding();

        return applier;
    }

    /// <summary>Wears gullies and spurs into a slope.</summary>
    private void Erode(LandPlan.Slope slope)
    {
        var edit = Add<HTE_Erosion>("Rain", slope.Place.AppendY(0));
        edit.Range = new(new ToggleRange(slope.Radius), 1);
        edit.ParticleCount = (int)(slope.Radius * 4);
        edit.Iterations = 12;
        edit.ParticleMomentum = 0.4f;
        edit.DepositIntensity = 0.3f;
    }

    /// <summary>Makes a road, which follows the land along its middle and is level across.</summary>
    private void GradeRoad(LandPlan.Road road)
    {
        const int steps = 4;
        Span<(float Side, float Share)> profile = stackalloc (float, float)[2 * steps + 2];
        for (var i = 0; i <= steps; i++)
        {
            var (side, share) = (road.Width / 2 + Shoulder + RoadSlope * i / steps, 1 - Scalar.SmoothStep(0, 1, i / (float)steps));
            profile[steps - i] = (-side, share);
            profile[steps + 1 + i] = (side, share);
        }

        var ribbon = MakeRibbon(new Course(road.Line), profile, place => wild.HeightAt(place, 0) + 0.05f);
        Add<HTE_Mesh>("Road bed", default).SceneObject.Add(new MeshFilter { Mesh = ribbon });
    }

    /// <summary>Paints dirt along both sides of a road, wider here and there.</summary>
    private void Wear(string name, Course course, float half)
    {
        var points = course.Points;
        var (positions, indices) = (new Vector3[points.Length * 2], new List<int>());
        for (var i = 0; i < points.Length; i++)
        {
            var right = RightOf(points, i);
            for (var side = 0; side < 2; side++)
            {
                var edge = points[i] + right * (half * (side * 2 - 1));
                var ragged = WildLand.Noise(edge, 11, 7) + WildLand.Noise(edge, 5, 8) * 0.5f;
                positions[i * 2 + side] = (edge + right * (ragged * (side * 2 - 1))).AppendY(0);
            }
        }

        AddStrips(indices, points.Length, 2);
        var mesh = new Mesh(name);
        mesh.SetPositions(positions);
        mesh.SetIndices(0, [.. indices]);
        var edit = Add<HTE_Mesh>(name, default);
        edit.PaintLayer = _layers[GroundKind.Dirt];
        edit.PaintHeight = false;
        edit.SceneObject.Add(new MeshFilter { Mesh = mesh });
    }

    private void LevelYard(LandPlan.Pad pad) =>
        Add<HTE_Mound>("Yard", pad.Place.AppendY(pad.Height)).Range = Plateau(pad.Radius, YardSlope);

    private void DigPond(LandPlan.Pond pond)
    {
        var hole = Add<HTE_Mound>("Pond", pond.Place.AppendY(PondBed));
        hole.Range = Plateau(pond.Radius - PondShallows, PondSlope);
        hole.NoiseMask = new(new ToggleRange(0.5f), 9);
        Paint("Bank", GroundKind.Dirt, pond.Place, pond.Radius + 1, 0.4f);
        Paint("Mud", GroundKind.SeaBed, pond.Place, pond.Radius - 1, 0.3f);
    }

    private void Plough(LandPlan.Field field)
    {
        var edit = Add<HTE_Polygon>("Field", default);
        edit.PaintLayer = _layers[GroundKind.Dirt];
        edit.PaintHeight = false;
        edit.RotationMode = HTE_ComponentBase.RotationModes.StaticOrientation;
        edit.Polygon = edit.SceneObject.Add(new PolygonSmooth2D { Nodes = Array.ConvertAll(field.Corners, corner => new PolygonSmooth2D.Node(corner, 1)) });
        edit.Polygon.RecomputeCache();
    }

    /// <summary>Paints a round patch with a ragged edge.</summary>
    private void Paint(string name, int kind, Vector2 place, float radius, float raggedness)
    {
        var edit = Add<HTE_Paint>(name, place.AppendY(0));
        edit.Layer = _layers[kind];
        edit.Range = radius;
        edit.UseComplexEdging = true;
        edit.NoiseMask = new(new ToggleRange(raggedness), 7);
        edit.NormalMask = HTE_ComponentBase.NormalMasking.Off;
        edit.WorldSpaceNoise = true;
    }

    private void PaintBand(string name, int kind, Course course, float half)
    {
        var points = course.Points;
        var nodes = new SplineBase.Node[points.Length];
        for (var i = 0; i < nodes.Length; i++)
            nodes[i] = new SplineBase.Node(points[i].AppendY(0), Vector3.UnitZ, i + 1 < nodes.Length ? [i + 1] : []);

        var edit = Add<HTE_Spline>(name, default);
        edit.PaintLayer = _layers[kind];
        edit.PaintHeight = false;
        edit.Radius = half;
        edit.Spline = edit.SceneObject.Add(new SplineBase { Nodes = nodes, EntryPoints = [0] });
        edit.Spline.UpdateCacheValues();
    }

    private T Add<T>(string name, Vector3 place) where T : HTE_ComponentBase, new()
    {
        var owner = new SceneObject(name, _root);
        owner.Transform.LocalPosition = place;
        return owner.Add<T>();
    }

    /// <summary>A range that is level up to a radius, and from there slopes back to the land.</summary>
    private static HTE_ComponentBase.RangeMasking Plateau(float radius, float slope)
    {
        var half = radius + slope / 2;
        return new(new ToggleRange(half), 1 - slope / (2 * half));
    }

    /// <summary>Makes a mesh along a course, with the same profile everywhere.</summary>
    private static Mesh MakeRibbon(Course course, ReadOnlySpan<(float Side, float Share)> profile, Func<Vector2, float> heightAt)
    {
        var points = course.Points;
        var (positions, colors, indices) = (new List<Vector3>(), new List<Color32>(), new List<int>());
        for (var i = 0; i < points.Length; i++)
        {
            var (right, height) = (RightOf(points, i), heightAt(points[i]));
            foreach (var (side, share) in profile)
            {
                positions.Add((points[i] + right * side).AppendY(height));
                colors.Add(new Color32(255, 255, 255, (byte)MathF.Round(share * 255)));
            }
        }

        AddStrips(indices, points.Length, profile.Length);
        var mesh = new Mesh("Ribbon");
        mesh.SetPositions([.. positions]);
        mesh.SetColors([.. colors]);
        mesh.SetIndices(0, [.. indices]);
        return mesh;
    }

    /// <summary>Joins rows of points that run from left to right, so that all faces look up.</summary>
    private static void AddStrips(List<int> indices, int rows, int width)
    {
        for (var row = 0; row + 1 < rows; row++)
            for (var i = 0; i + 1 < width; i++)
            {
                var (a, b) = (row * width + i, (row + 1) * width + i);
                indices.AddRange([a, b, a + 1, a + 1, b, b + 1]);
            }
    }

    private static Vector2 RightOf(ReadOnlySpan<Vector2> points, int i)
    {
        var along = (points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]).Unit();
        return new Vector2(along.Y, -along.X);
    }
}
