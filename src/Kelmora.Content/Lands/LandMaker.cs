using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>Makes a terrain out of its plan: shapes the ground first, then breaks it at the cliffs, then paints it.</summary>
public sealed class LandMaker
{
    private const float SeaLevel = -2;

    // A cell at a border knows how far away it is, up to this many cells: so borders are drawn where they are.
    private const float BorderCells = 1.5f;

    private readonly LandPlan _plan;
    private readonly Curve _coast;
    private readonly Curve[] _cliffs;
    private readonly Curve[] _roads;
    private readonly HTerrainData _terrain = new() { Data = "" };

    private LandMaker(LandPlan plan)
    {
        _plan = plan;
        _coast = new Curve(plan.Coast);
        _cliffs = Array.ConvertAll(plan.Cliffs, cliff => new Curve(cliff.Line));
        _roads = Array.ConvertAll(plan.Roads, road => new Curve(road.Line));
    }

    public static HTerrainData Make(LandPlan plan) => new LandMaker(plan).Make();

    private HTerrainData Make()
    {
        _terrain.Initialise(_plan.Size, _plan.Scale);
        GroundKind.Fill(_terrain.TypeData);
        ForEachCell((index, place) => _terrain.HeightMap.HeightCells[index].Height = ToRaw(HeightAt(place)));
        ForEachCell(BreakAtCliffs);
        ForEachCell(Paint);
        _terrain.LoadFinalize();
        _terrain.Save();
        return _terrain;
    }

    private void ForEachCell(Action<int, Vector2> work)
    {
        for (var i = 0; i < _terrain.HeightMap.HeightCells.Length; i++)
        {
            var world = _terrain.HeightMap.CellToWorld(i);
            work(i, new Vector2(world.X.ToFloat(), world.Z.ToFloat()));
        }
    }

    private static short ToRaw(float height) => (short)MathF.Round(height * HTerrainSystem.HeightData.HeightScale);

    private float HeightAt(Vector2 place)
    {
        var height = WildHeightAt(place, 1);
        for (var i = 0; i < _roads.Length; i++)
        {
            // A road follows the land along its middle and is level across.
            var nearest = _roads[i].Find(place);
            var beside = MathF.Abs(nearest.Distance) - _plan.Roads[i].Width * 0.5f;
            if (beside < 7)
                height = float.Lerp(WildHeightAt(nearest.Place, 0) + 0.05f, height, Scalar.SmoothStep(0, 1, (beside - 1.2f) / 6));
        }
        foreach (var pad in _plan.Pads)
            height = float.Lerp(pad.Height, height, Scalar.SmoothStep(0, 1, (Vector2.Distance(place, pad.Place) - pad.Radius) / 9));
        return height;
    }

    /// <summary>The land before people came.</summary>
    private float WildHeightAt(Vector2 place, float roughness)
    {
        var inland = -_coast.Find(place).Distance;
        var rolling = Noise(place, 62, 1) * 1.6f + Noise(place, 27, 2) * 0.9f + Noise(place, 9, 3) * 0.3f * roughness;
        // The beach rises gently out of the water, the land behind it in a soft step.
        var height = inland < 0
            ? MathF.Max(SeaLevel + inland * 0.11f + Noise(place, 20, 4) * 0.25f * MathF.Min(-inland / 12, 1), -5)
            : SeaLevel + MathF.Min(inland, 14) * 0.085f + Scalar.SmoothStep(0, 1, (inland - 9) / 26) * (2.4f + rolling);

        foreach (var hill in _plan.Hills)
        {
            var share = (Vector2.Distance(place, hill.Place) * (1 + Noise(place, 24, 5) * 0.18f) - hill.Crown) / (hill.Radius - hill.Crown);
            height += hill.Height * (1 - Scalar.SmoothStep(0, 1, share));
        }
        for (var i = 0; i < _cliffs.Length; i++)
            height += StepAt(i, _cliffs[i].Find(place));
        return height;
    }

    /// <summary>How much a cliff lifts the ground behind it.</summary>
    private float StepAt(int cliff, Curve.Nearest nearest)
    {
        if (nearest.Distance <= 0)
            return 0;
        var toEnd = MathF.Min(nearest.Along, _cliffs[cliff].Length - nearest.Along);
        var plan = _plan.Cliffs[cliff];
        return plan.Height * Scalar.SmoothStep(0, 1, toEnd / 30) * (1 - Scalar.SmoothStep(0, 1, (nearest.Distance - plan.Depth * 0.3f) / (plan.Depth * 0.7f)));
    }

    /// <summary>Marks the edges between cells above and below, and moves both toward the line, which makes the face steep.</summary>
    private void BreakAtCliffs(int index, Vector2 place)
    {
        const float lowest = 1;
        var map = _terrain.HeightMap;
        for (var i = 0; i < _cliffs.Length; i++)
        {
            var nearest = _cliffs[i].Find(place);
            if (MathF.Abs(nearest.Distance) > _plan.Scale * 1.1f)
                continue;

            var cell = map.FromIndex(index);
            var mask = 0;
            for (var way = 0; way < PointH.Directions.Length; way++)
            {
                var neighbour = cell + PointH.Directions.Points[way];
                if (!map.Grid.IsInBounds(neighbour))
                    continue;
                var world = map.CellToWorld(neighbour);
                var isAcross = _cliffs[i].Find(new Vector2(world.X.ToFloat(), world.Z.ToFloat())).Distance > 0 != nearest.Distance > 0;
                var step = (map.HeightCells[index].Height - map.HeightCells[map.ToIndex(neighbour)].Height) / 32f;
                if (isAcross && MathF.Abs(step) > lowest)
                    mask |= (step > 0 ? 1 : 64) << way;
            }
            if (mask == 0)
                continue;

            // The face leans back a little, and never runs quite straight.
            ref var cliff = ref map.CliffCells[index];
            cliff.MaskTop |= (PointH.Directions.Mask)(mask & 63);
            var target = nearest.Place + (place - nearest.Place).Unit() * _plan.Scale * (0.12f + 0.12f * Noise(place, 3, 6));
            var offset = (target - place) / _plan.Scale;
            cliff.Offset = Point2B.FromFloat(Vector2.Clamp(offset, new Vector2(-0.85f), new Vector2(0.85f)) * 127);
        }
    }

    private void Paint(int index, Vector2 place)
    {
        var height = _terrain.HeightMap.HeightCells[index].FloatHeight;
        var ragged = Noise(place, 11, 7) + Noise(place, 5, 8) * 0.5f;
        var brush = new Brush();

        // Every kind lies over those before it, as far as its distance is positive.
        brush.Lay(GroundKind.Dirt, Noise(place, 34, 9) * 14 - 6.5f + ragged * 2);
        brush.Lay(GroundKind.Sand, (-0.55f + ragged * 0.3f - height) * 7);
        brush.Lay(GroundKind.SeaBed, (-3.1f + ragged * 0.3f - height) * 7);
        for (var i = 0; i < _cliffs.Length; i++)
        {
            var nearest = _cliffs[i].Find(place);
            var step = StepAt(i, nearest with { Distance = 0.01f });
            brush.Lay(GroundKind.Rock, MathF.Min(step - 1, 1.5f) + 1 + ragged - MathF.Abs(nearest.Distance + 1.5f));
        }
        for (var i = 0; i < _roads.Length; i++)
        {
            var beside = MathF.Abs(_roads[i].Find(place).Distance) - _plan.Roads[i].Width * 0.5f;
            brush.Lay(GroundKind.Dirt, 1.1f + ragged - beside);
        }
        foreach (var pad in _plan.Pads)
            brush.Lay(GroundKind.Base, pad.Radius + ragged - Vector2.Distance(place, pad.Place));
        for (var i = 0; i < _roads.Length; i++)
            brush.Lay(GroundKind.Road, _plan.Roads[i].Width * 0.5f - MathF.Abs(_roads[i].Find(place).Distance));

        var strength = Math.Clamp(brush.ToBorder / (_plan.Scale * BorderCells), 0.05f, 1);
        _terrain.HeightMap.TypeCells[index].SetType((byte)brush.Kind, (byte)(strength * 255));
    }

    /// <summary>-1 to 1, in waves of a length.</summary>
    private static float Noise(Vector2 place, float length, int seed) =>
        CoherentNoise.Utils.GradientCoherentNoise2D(place.X / length + 0.37f, place.Y / length + 0.71f, seed);

    /// <summary>Remembers what was laid down last, and how far its border is.</summary>
    private struct Brush()
    {
        public int Kind = GroundKind.Grass;
        public float ToBorder = float.MaxValue;

        public void Lay(int kind, float distance)
        {
            if (kind == Kind)
                ToBorder = distance > 0 ? MathF.Max(ToBorder, distance) : ToBorder;
            else if (distance > 0)
                (Kind, ToBorder) = (kind, distance);
            else
                ToBorder = MathF.Min(ToBorder, -distance);
        }
    }
}
