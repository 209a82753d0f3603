using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>
/// The land before people came: sea, shore, hills and cliffs. It is shaped first, then broken at the cliffs, then painted.
/// </summary>
internal sealed class WildLand
{
    private const float SeaLevel = -2;

    // Cells near a border store their distance to it, up to this many cells, so that the border is drawn exactly there.
    private const float BorderCells = 1.5f;

    private readonly LandPlan _plan;
    private readonly Course _coast;
    private readonly Course[] _cliffs;
    private readonly HTerrainData _terrain = new() { Data = "" };

    public WildLand(LandPlan plan)
    {
        _plan = plan;
        _coast = new Course(plan.Coast);
        _cliffs = Array.ConvertAll(plan.Cliffs, cliff => new Course(cliff.Line));
    }

    public HTerrainData Make()
    {
        _terrain.Initialise(_plan.Size, _plan.Scale);
        GroundKind.Fill(_terrain.TypeData);
        ForEachCell((index, place) => _terrain.HeightMap.HeightCells[index].Height = ToRaw(HeightAt(place, 1)));
        ForEachCell(BreakAtCliffs);
        Untangle();
        ForEachCell(Paint);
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

    /// <summary>Rounds an offset to eighths of a cell, the precision with which it is drawn.</summary>
    private static Point2B ToOffset(Vector2 cells) =>
        Point2B.FromFloat(new Vector2(MathF.Round(cells.X * 8), MathF.Round(cells.Y * 8)) * (127 / 8f));

    /// <param name="roughness">The strength of small bumps, from 0 to 1.</param>
    public float HeightAt(Vector2 place, float roughness)
    {
        var inland = -_coast.Find(place).Distance;
        var rolling = Noise(place, 62, 1) * 2.6f + Noise(place, 27, 2) * 1.2f + Noise(place, 9, 3) * 0.4f * roughness;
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
            height += StepAt(i, place, _cliffs[i].Find(place).Distance);
        return height;
    }

    /// <summary>How much a cliff lifts the ground behind it.</summary>
    private float StepAt(int cliff, Vector2 place, float distance)
    {
        if (distance <= 0)
            return 0;
        // Measured along the straight way from end to end, which never jumps where the line bends.
        var plan = _plan.Cliffs[cliff];
        var way = plan.Line[^1] - plan.Line[0];
        var along = Vector2.Dot(place - plan.Line[0], way.Unit());
        var toEnd = MathF.Min(along, way.Length() - along);
        // The first cells stand half way up at odd heights, which makes a crag and not a wall.
        var crag = distance < _plan.Scale * 0.95f ? 0.5f + 0.45f * Noise(place, 2.3f, 10) : 1;
        return plan.Height * crag * Scalar.SmoothStep(0, 1, toEnd / 30) * (1 - Scalar.SmoothStep(0, 1, (distance / plan.Depth - 0.3f) / 0.7f));
    }

    /// <summary>Marks the edges between cells above and below, and moves those beside the line toward it, which makes the face steep.</summary>
    private void BreakAtCliffs(int index, Vector2 place)
    {
        const float lowest = 1;
        var map = _terrain.HeightMap;
        for (var i = 0; i < _cliffs.Length; i++)
        {
            var nearest = _cliffs[i].Find(place);
            if (MathF.Abs(nearest.Distance) > _plan.Scale * 2.2f)
                continue;

            var cell = map.FromIndex(index);
            var (mask, isBeside) = (0, false);
            for (var way = 0; way < PointH.Directions.Length; way++)
            {
                var neighbour = cell + PointH.Directions.Points[way];
                if (!map.Grid.IsInBounds(neighbour))
                    continue;
                var step = (map.HeightCells[index].Height - map.HeightCells[map.ToIndex(neighbour)].Height) / 32f;
                if (MathF.Abs(step) < lowest)
                    continue;
                if (step > 0)
                    mask |= 1 << way;
                var world = map.CellToWorld(neighbour);
                isBeside |= _cliffs[i].Find(new Vector2(world.X.ToFloat(), world.Z.ToFloat())).Distance > 0 != nearest.Distance > 0;
            }

            ref var cliff = ref map.CliffCells[index];
            cliff.MaskTop |= (PointH.Directions.Mask)mask;
            if (!isBeside)
                continue;
            var fromLine = nearest.Distance > 0 ? 0.4f + 0.35f * Noise(place, 3, 6) : 0.15f;
            var target = nearest.Place + (place - nearest.Place).Unit() * _plan.Scale * fromLine;
            cliff.Offset = ToOffset(Vector2.Clamp((target - place) / _plan.Scale, new Vector2(-0.85f), new Vector2(0.85f)));
        }
    }

    /// <summary>
    /// Moves some cells part of the way back. Where a line bends, cells moved from both sides can turn a face inside
    /// out.
    /// </summary>
    private void Untangle()
    {
        const float smallest = 0.06f;
        var map = _terrain.HeightMap;
        for (var isDone = false; !isDone;)
        {
            isDone = true;
            for (var index = 0; index < map.HeightCells.Length; index++)
                for (var way = 0; way < 2; way++)
                {
                    var a = map.FromIndex(index);
                    var (b, c) = (a + PointH.Directions.Points[way], a + PointH.Directions.Points[way + 1]);
                    if (!map.Grid.IsInBounds(b) || !map.Grid.IsInBounds(c) || Area(a, b, c) >= smallest)
                        continue;
                    isDone = false;
                    foreach (var cell in (ReadOnlySpan<PointH>)[a, b, c])
                        map.CliffCells[map.ToIndex(cell)].Offset = ToOffset(map.GetLateralOffsetF(cell) * 0.8f);
                }
        }

        float Area(PointH a, PointH b, PointH c)
        {
            var (ab, ac) = (Corner(b) - Corner(a), Corner(c) - Corner(a));
            return ab.Y * ac.X - ab.X * ac.Y;
        }

        Vector2 Corner(PointH cell) => cell.ToFloat2() + map.GetLateralOffsetF(cell);
    }

    private void Paint(int index, Vector2 place)
    {
        var height = _terrain.HeightMap.HeightCells[index].FloatHeight;
        var ragged = Noise(place, 11, 7) + Noise(place, 5, 8) * 0.5f;
        var brush = new Brush();

        // Each kind covers those before it where its distance is above zero.
        brush.Lay(GroundKind.Meadow, MathF.Max(Noise(place, 48, 9) * 18 - 2.5f, (0.35f - height) * 7) + ragged * 3);
        foreach (var floor in _plan.Floors)
        {
            var distance = floor.Radius - Vector2.Distance(place, floor.Place);
            if (distance > -8)
                brush.Lay(floor.Kind, distance + ragged * 3.5f);
        }
        brush.Lay(GroundKind.Sand, MathF.Min((-0.55f + ragged * 0.3f - height) * 7, 30 + _coast.Find(place).Distance));
        brush.Lay(GroundKind.SeaBed, (-3.1f + ragged * 0.3f - height) * 7);
        for (var i = 0; i < _cliffs.Length; i++)
        {
            // Rubble lies in heaps along the foot.
            var distance = MathF.Abs(_cliffs[i].Find(place).Distance + 0.5f);
            var step = MathF.Min(StepAt(i, place, _plan.Scale), 3);
            brush.Lay(GroundKind.Dirt, step * 1.1f + ragged * 3 - distance);
            brush.Lay(GroundKind.Rock, step * 0.5f + ragged * 4 - distance);
        }

        var strength = Math.Clamp(brush.ToBorder / (_plan.Scale * BorderCells), 0.05f, 1);
        _terrain.HeightMap.TypeCells[index].SetType((byte)brush.Kind, (byte)(strength * 255));
    }

    /// <summary>Smooth noise from -1 to 1, in waves of a given length.</summary>
    public static float Noise(Vector2 place, float length, int seed) =>
        CoherentNoise.Utils.GradientCoherentNoise2D(place.X / length + 0.37f, place.Y / length + 0.71f, seed);

    /// <summary>The kind of ground that was laid down last, and the distance to its border.</summary>
    private struct Brush()
    {
        public int Kind = GroundKind.Grass;
        public float ToBorder = float.MaxValue;

        public void Lay(int kind, float distance)
        {
            if (kind == Kind)
                ToBorder = distance > 0 ? MathF.Max(ToBorder, distance) : ToBorder;
            else if (distance > 0)
            {
                Kind = kind;
                ToBorder = distance;
            }
            else
                ToBorder = MathF.Min(ToBorder, -distance);
        }
    }
}
