/*
 * Stamps a polygon onto the cells inside it: ground type, border and height. Execute cuts the
 * outline with each row through ComputeIntersectionsY, and StampRow calls Stamp for the cells
 * between two crossings. For each direction around a cell, Stamp lets Raycast measure how far off
 * the outline is and passes this to a MeshApplier, which serves all cells of a batch in turn. Rows
 * are cut in land coordinates, while Raycast works in the local coordinates of Axes.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Polygon
{
    private struct Applier : IJobBatch
    {
        // An edge that runs along a ray is never crossed by it.
        private const float Parallel = 1e-11f;

        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt DirtyRange;
        public NativeArray<PolygonSmooth2D.Node> Nodes;
        public HeightMasking HeightMask;
        public GroundAxes Axes;

        /// <summary>The number of the ground to paint; -1 for none.</summary>
        public int TypeId;
        public int Rotation;
        public RotationModes RotationMode;
        public ToggleRange Deformation;
        public float HeightIntensity;
        /// <summary>
        /// Both column limits are included. yMin is the row that batch index 0 stands for.
        /// </summary>
        public int xMin;
        public int xMax;
        public int yMin;

        public readonly void Execute(int start, int count)
        {
            var border = new MeshApplier
            {
                HeightMap = HeightMap,
                DirtyRange = DirtyRange,
                HeightMask = HeightMask,
                Deformation = Deformation,
                IgnoreTypeId = TypeId,
            };
            // One list serves all rows of the batch; ComputeIntersectionsY empties it before each
            // use.
            var crossings = new List<float>(32);
            for (var y = yMin + start; count > 0; y++, count--)
            {
                // A closed outline crosses a row an even number of times, so the sorted crossings
                // form pairs: inside from the first to the second, outside up to the third.
                ComputeIntersectionsY(y * HTerrainSystem.TriAspect * HeightMap.Scale.ToFloat(), crossings);
                for (var i = 0; i + 1 < crossings.Count; i += 2)
                    StampRow(y, crossings[i], crossings[i + 1], ref border);
            }
        }

        private readonly void StampRow(int y, float from, float to, ref MeshApplier border)
        {
            float scale = HeightMap.Scale.ToFloat(), shift = 0.5f * PointH.HalfX(y);
            // The guess leaves out the row's shift and is one cell wider on both sides; the loops
            // then draw it in. With scale 2, shift 0.5 and a span from 5 to 9, first stays at 2
            // and last goes from 5 to 4.
            int first = Math.Max((int)MathF.Ceiling(from / scale) - 1, xMin), last = Math.Min((int)MathF.Floor(to / scale) + 1, xMax);
            while ((first + shift) * scale < from)
                first++;
            while ((last + shift) * scale > to)
                last--;

            for (var x = first; x <= last; x++)
                Stamp(new PointH(x, y), ref border);
        }

        private readonly void Stamp(PointH cell, ref MeshApplier border)
        {
            var scale = HeightMap.Scale.ToFloat();
            var index = HeightMap.ToIndex(cell);
            ref var height = ref HeightMap.HeightCells[index].Height;
            var place = cell.ToFloat2() * scale;
            var local = Axes.ToLocal(place);
            // The border below gets the unclamped value, while the cell's own blend uses it capped
            // at 1. It is taken before the cell's height is written.
            var open = HeightMask.ComputeUnclampedLerp(HeightMap.HeightCells[index].FloatHeight - Axes.GetPlaneHeight(local));
            var share = open < 1 ? open : 1;
            if (!(share > 0))
                return;

            if (TypeId >= 0)
            {
                ref var type = ref HeightMap.TypeCells[index];
                type.SetType((byte)TypeId, 255);
                ApplyCellOrientation(cell.PackedX, cell.PackedY, ref type, Rotation, RotationMode);
            }

            // Painted ground needs its border even when Deformation is off. This has to come
            // before the height, which reads the cell's cliff offset.
            if (TypeId >= 0 || Deformation.Enabled)
            {
                for (border.Begin(cell); border.d < PointH.Directions.Length; border.Next())
                {
                    var next = Axes.ToLocal(border.Nxt.ToFloat2() * scale);
                    // A length above 1 means that the outline lies beyond the neighbour, or was
                    // not met at all; it is cut to 1, the whole way.
                    var (length, edgeDP) = Raycast(local, next);
                    border.ApplyHeight(border.ApplyHeightMask(MathF.Min(length, 1), Axes.GetPlaneHeight(next), open), edgeDP);
                }

                border.End();
            }

            if (HeightIntensity != 0)
            {
                // A cliff has moved the cell's corner, so the height is taken from the place where the corner is drawn.
                var drawn = Axes.ToLocal(place + HeightMap.CliffCells[index].OffsetF * scale);
                // The blend runs in raw units: a share of 0.5 at intensity 1 takes 100 toward 200
                // to 150.
                var target = Axes.GetPlaneHeight(drawn) * HTerrainSystem.HeightData.HeightScale;
                height = ToRaw(share * HeightIntensity * (target - height) + height);
            }
        }

        /// <summary>Finds where the outline crosses a row, from west to east. Corners are cut off straight.</summary>
        private readonly void ComputeIntersectionsY(float z, List<float> crossings)
        {
            crossings.Clear();
            for (var i = 0; i < Nodes.Length; i++)
            {
                ref readonly var node = ref Nodes[i];
                // Taking off z puts the row at 0, so Intersect only has to look for a change of
                // sign.
                var end = Axes.ToLand(node.EndPoint) - new Vector2(0, z);
                if (node.Radius != 0)
                    Intersect(Axes.ToLand(node.BeginPoint) - new Vector2(0, z), end, crossings);

                // The remainder joins the last node to the first. Without that edge the outline
                // would be open and the crossings might not pair up.
                Intersect(end, Axes.ToLand(Nodes[(i + 1) % Nodes.Length].BeginPoint) - new Vector2(0, z), crossings);
            }
        }

        private static void Intersect(Vector2 from, Vector2 to, List<float> crossings)
        {
            // An end exactly on the row counts as not below it, so a corner where the outline
            // passes through gives one crossing, not two. An edge along the row has no change of
            // sign, which also keeps the division from zero. From (2, -1) to (6, 3) the crossing
            // is at 3.
            if (from.Y < 0 != to.Y < 0)
                crossings.SortedInsert(from.X + (to.X - from.X) * (-from.Y / (to.Y - from.Y)));
        }

        /// <summary>The distance to the outline, as a share of the way, and how squarely the outline is met.</summary>
        private readonly (float Length, float EdgeDP) Raycast(Vector2 from, Vector2 to)
        {
            var way = to - from;
            var (nearest, edgeDP) = (float.MaxValue, 1f);
            for (var i = 0; i < Nodes.Length; i++)
            {
                var start = Nodes[i].Position;
                var edge = Nodes[(i + 1) % Nodes.Length].Position - start;
                // The -1 makes up for the swapped order of the cross products below. A way from
                // (0, 0) to (4, 0) and an edge from (1, -1) to (1, 1) give 0.25 along the way and
                // 0.5 on the edge.
                var crossing = way.Cross(edge) * -1;
                if (MathF.Abs(crossing) < Parallel)
                    continue;

                float along = edge.Cross(start - from) / crossing, onEdge = way.Cross(start - from) / crossing;
                // Hits behind the start or past the ends of the edge do not count, and the nearest
                // one wins. The second value is the sine of the angle between way and edge: 1 when
                // they meet squarely, near 0 when the way grazes the edge.
                if (along >= 0 && along < nearest && onEdge is >= 0 and <= 1)
                    (nearest, edgeDP) = (along, MathF.Abs(way.Unit().Cross(edge.Unit())));
            }

            return (nearest, edgeDP);
        }
    }
}
