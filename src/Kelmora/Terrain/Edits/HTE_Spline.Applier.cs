/*
 * Stamps the band along a spline into the terrain cells, one piece between two neighbouring nodes
 * at a time. For each piece, StampPiece walks the cells of a bounding box, and Contains picks
 * those that belong to the band. Stamp then paints the cell, lets the shared MeshApplier finish
 * the border toward its neighbours, and blends the height last. Distances to the band are measured
 * in the edit's local plane, while the box is found in land coordinates.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Spline
{
    private struct Applier : IJobBatch
    {
        /// <summary>
        /// The least divisor in Raycast, for ways that run along the band. With half a metre left
        /// to the edge it gives 0.5 / 0.001 = 500, which Stamp caps at 1, the whole way.
        /// </summary>
        private const float ShortestStep = 0.001f;

        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt DirtyRange;
        public NativeSpline Spline;
        /// <summary>
        /// One entry for each piece, so one fewer than the nodes. That keeps i + 1 a valid node
        /// index.
        /// </summary>
        public NativeArray<Vector2> NodeNormals;
        public float Radius;
        public HeightMasking HeightMask;
        public GroundAxes Axes;

        /// <summary>The number of the ground to paint; -1 for none.</summary>
        public int TypeId;
        public bool ForceRotation;
        public ToggleRange Deformation;
        public float DeformationSpread;
        public float HeightIntensity;

        public readonly void Execute(int start, int count)
        {
            var border = new MeshApplier
            {
                HeightMap = HeightMap,
                DirtyRange = DirtyRange,
                HeightMask = HeightMask,
                Deformation = Deformation,
                DeformationSpread = DeformationSpread,
                IgnoreTypeId = TypeId,
            };
            for (var i = start; i < start + count; i++)
                StampPiece(i, ref border);
        }

        private readonly void StampPiece(int i, ref MeshApplier border)
        {
            float column = HeightMap.Scale.ToFloat(), row = column * HTerrainSystem.TriAspect;
            Vector2 a = Axes.ToLand(GetPlace(i)), b = Axes.ToLand(GetPlace(i + 1)), radius = new(Radius);
            Vector2 min = Vector2.Min(a, b) - radius, max = Vector2.Max(a, b) + radius;
            // The cast rounds down, and the + 1 makes up for it at the far end: a box from 3.4 to
            // 7.2 rows covers rows 3 to 8. The box may be too large, since Contains decides in the
            // end.
            int yMin = Math.Max((int)(min.Y / row), DirtyRange.YMin), yMax = Math.Min((int)(max.Y / row + 1), DirtyRange.YMax - 1);
            int xMin = Math.Max((int)(min.X / column), DirtyRange.XMin), xMax = Math.Min((int)(max.X / column + 1), DirtyRange.XMax - 1);
            var rotation = HTerrainMaps.GetRotation(b - a);
            for (var y = yMin; y <= yMax; y++)
            {
                for (var x = xMin; x <= xMax; x++)
                {
                    var cell = new PointH(x, y);
                    var local = Axes.ToLocal(cell.ToFloat2() * column);
                    if (Contains(i, local))
                        Stamp(i, cell, local, rotation, ref border);
                }
            }
        }

        private readonly void Stamp(int i, PointH cell, Vector2 local, byte rotation, ref MeshApplier border)
        {
            var index = HeightMap.ToIndex(cell);
            ref var height = ref HeightMap.HeightCells[index].Height;
            // The mask is judged by the height before this piece changes it. The unclamped value
            // goes on to the border, while the blend uses at most 1.
            var open = HeightMask.ComputeUnclampedLerp(HeightMap.HeightCells[index].FloatHeight - Axes.Height);
            var share = open < 1 ? open : 1;
            // Written as a negation so that NaN is turned away as well.
            if (!(share > 0))
                return;

            if (TypeId >= 0)
            {
                ref var type = ref HeightMap.TypeCells[index];
                // SetType replaces the whole cell, including rotation and flags, so SetRotation
                // has to come after it.
                type.SetType((byte)TypeId, 255);
                if (ForceRotation)
                    type.SetRotation(rotation);
            }

            if (TypeId >= 0 || Deformation.Enabled)
            {
                for (border.Begin(cell); border.d < PointH.Directions.Length; border.Next())
                {
                    var (length, edgeDP) = Raycast(i, local, Axes.ToLocal(border.Nxt.ToFloat2() * HeightMap.Scale.ToFloat()));
                    border.ApplyHeight(border.ApplyHeightMask(MathF.Min(length, 1), Axes.Height, open), edgeDP);
                }

                border.End();
            }

            // Moves the height toward the level of the edit by the share: from raw 32 to a target
            // of 64, a share of 0.5 gives 48. The reference reads the cell as the border work has
            // left it.
            if (HeightIntensity != 0)
                height = ToRaw((Axes.Height * HTerrainSystem.HeightData.HeightScale - height) * share * HeightIntensity + height);
        }

        /// <summary>Whether a place belongs to a piece. Pieces end in a slant where the spline bends, so that they fit together.</summary>
        private readonly bool Contains(int i, Vector2 local)
        {
            // The ends are cut by the direction at each node, not by that of the piece.
            // Neighbouring pieces use the same direction at their joint, so one ends where the
            // next begins, and a place right on the cut belongs to both.
            var away = local - GetPlace(i);
            return !(MathF.Abs(Vector2.Dot(away, NodeNormals[i])) > Radius)
                && !(Vector2.Dot(away, Spline.Nodes[i].Direction.XZ()) < 0)
                && !(Vector2.Dot(local - GetPlace(i + 1), Spline.Nodes[i + 1].Direction.XZ()) > 0);
        }

        /// <summary>Where a straight way leaves the band, as a share of the way, and how squarely.</summary>
        private readonly (float Length, float EdgeDP) Raycast(int i, Vector2 from, Vector2 to)
        {
            var normal = NodeNormals[i];
            // Mirroring the side for a negative step means that only one edge has to be
            // considered. With a radius of 2 and a side of 1.5, a step of 1 leaves after 0.5 of
            // the way, and a step of -1 after 3.5, beyond the neighbour.
            float side = Vector2.Dot(from - GetPlace(i), normal), step = Vector2.Dot(to - from, normal);
            if (step < 0)
                side = -side;

            return ((Radius - side) / MathF.Max(MathF.Abs(step), ShortestStep), MathF.Abs(Vector2.Dot((to - from).Unit(), normal)));
        }

        private readonly Vector2 GetPlace(int i) => Spline.Nodes[i].Position.XZ();
    }
}
