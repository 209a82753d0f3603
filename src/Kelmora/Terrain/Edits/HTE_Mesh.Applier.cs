/*
 * Stamps the triangles of a mesh into the terrain cells below them. Execute walks the rows of a
 * batch, and Stamp looks for the triangles over each cell, relying on Indices being ordered by
 * each triangle's lowest Y to within OrderSlack. StampInside then masks the cell, paints it, works
 * on its borders through MeshApplier and blends in the height. The first triangle that isn't
 * masked out decides, so the order of the triangles also settles overlaps.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Mesh
{
    private partial struct Applier : IJobBatch
    {
        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt DirtyRange;
        public NativeArray<Vertex> Vertices;
        public NativeArray<int> Indices;
        public NativeArray<int> Adjacency;
        public HeightMasking HeightMask;
        /// <summary>
        /// Both corners are included. Row 0 of the job is RangeMin.PackedY, so the number of
        /// scheduled rows has to match this range.
        /// </summary>
        public PointH RangeMin;
        public PointH RangeMax;

        /// <summary>The number of the ground to paint; -1 for none.</summary>
        public int TypeId;

        /// <summary>The rotation of the ground's picture; -1 leaves it to the kind of ground.</summary>
        public int Rotation;
        public ToggleRange Deformation;
        public float HeightIntensity;

        /// <summary>How much lower a later triangle can begin than an earlier one.</summary>
        public float OrderSlack;

        public readonly void Execute(int start, int count)
        {
            // One border serves the whole batch and is handed on by reference, because it keeps
            // state between Begin, Next and End.
            var border = new MeshApplier
            {
                HeightMap = HeightMap,
                DirtyRange = DirtyRange,
                HeightMask = HeightMask,
                Deformation = Deformation,
                IgnoreTypeId = TypeId,
            };
            // Starts anew in each batch, since batches share no progress. Within one it only
            // grows, which is right only while rows are visited upwards.
            var firstTriangle = 0;
            for (var y = RangeMin.PackedY + start; count > 0; y++, count--)
            {
                for (var x = RangeMin.PackedX; x <= RangeMax.PackedX; x++)
                    Stamp(new PointH(x, y), ref firstTriangle, ref border);
            }
        }

        private readonly void Stamp(PointH cell, ref int firstTriangle, ref MeshApplier border)
        {
            var place = cell.ToFloat2() * HeightMap.Scale.ToFloat();
            for (var triangle = firstTriangle; triangle < Indices.Length; triangle += 3)
            {
                float a = Get(triangle).Position2.Y, b = Get(triangle + 1).Position2.Y, c = Get(triangle + 2).Position2.Y;
                // Only an unbroken run of finished triangles at the front is dropped for good. One
                // behind a triangle still in use is tested again for later cells.
                if (MathF.Max(a, MathF.Max(b, c)) < place.Y)
                {
                    // Rows go up, so no later cell lies in the triangle either.
                    if (triangle == firstTriangle)
                        firstTriangle += 3;

                    continue;
                }

                var lowest = MathF.Min(a, MathF.Min(b, c));
                // Later triangles begin at most OrderSlack lower, so none can reach down to this
                // cell. With a slack of 0.5 and the cell at 10, a lowest of 10.6 ends the search,
                // but 10.3 doesn't, as a later triangle may begin at 9.8.
                if (lowest > place.Y + OrderSlack)
                    return;
                if (lowest > place.Y)
                    continue;

                var weights = ComputeBC(triangle, place);
                // A triangle without area yields NaN or a place outside, and both fail this test.
                // If the mask closes the cell, the search goes on with the next triangle.
                if (weights.X >= 0 && StampInside(cell, place, triangle, weights, ref border))
                    return;
            }
        }

        /// <returns>Whether the triangle decides about the cell.</returns>
        private readonly bool StampInside(PointH cell, Vector2 place, int triangle, Vector3 weights, ref MeshApplier border)
        {
            var index = HeightMap.ToIndex(cell);
            ref var height = ref HeightMap.HeightCells[index].Height;
            var target = GetHeight(triangle, weights);
            var opacity = weights.X * Get(triangle).Opacity + weights.Y * Get(triangle + 1).Opacity + weights.Z * Get(triangle + 2).Opacity;
            // The mask looks at the height before this stamp, so open has to be computed before
            // height is written below. The smaller of mask and mesh opacity wins.
            var open = HeightMask.ComputeUnclampedLerp(HeightMap.HeightCells[index].FloatHeight - target);
            opacity = open < opacity ? open : opacity;
            if (opacity <= 0)
                return false;

            if (TypeId >= 0)
            {
                ref var type = ref HeightMap.TypeCells[index];
                type.SetType((byte)TypeId, 255);
                if (Rotation >= 0)
                    type.SetRotation((byte)Rotation);
            }

            if (TypeId >= 0 || Deformation.Enabled)
            {
                // Begin, Next and End belong together: Begin sets the cell, Next moves on to
                // another neighbour, and End follows once all directions are done.
                for (border.Begin(cell); border.d < PointH.Directions.Length; border.Next())
                {
                    var next = border.Nxt.ToFloat2() * HeightMap.Scale.ToFloat();
                    var hit = Raycast(triangle, place, next);
                    // Borders for which the ray gives a negative distance are left as they are.
                    if (hit.Distance >= 0)
                        border.ApplyHeight(border.ApplyHeightMask(hit.Distance, ComputeHeight(hit, next), open), hit.EdgeDP);
                }

                border.End();
            }

            // Target is scaled to the units of the cell before blending. From 320 towards a scaled
            // target of 384, an opacity of 0.25 gives 336.
            if (HeightIntensity != 0)
                height = ToRaw(opacity * (target * HTerrainSystem.HeightData.HeightScale - height) + height);

            return true;
        }

        private readonly Vertex Get(int index) => Vertices[Indices[index]];

        private readonly float GetHeight(int triangle, Vector3 weights) =>
            weights.X * Get(triangle).Height + weights.Y * Get(triangle + 1).Height + weights.Z * Get(triangle + 2).Height;

        /// <summary>The weights of a triangle's corners at a place; the first is -1 outside.</summary>
        private readonly Vector3 ComputeBC(int triangle, Vector2 place)
        {
            var weights = ComputeWeights(triangle, place);
            // Testing two weights and their sum is enough, because the first is what they leave of
            // 1.
            return weights.Y < 0 || weights.Z < 0 || weights.Y + weights.Z > 1 ? new Vector3(-1, 0, 0) : weights;
        }

        /// <summary>
        /// Has no inside test: beyond the triangle some weights turn negative, though they still
        /// add up to 1.
        /// </summary>
        private readonly Vector3 ComputeWeights(int triangle, Vector2 place)
        {
            var corner = Get(triangle).Position2;
            Vector2 b = Get(triangle + 1).Position2 - corner, c = Get(triangle + 2).Position2 - corner, p = place - corner;
            // Solves p = second * b + third * c. With b (4, 0), c (0, 2) and p (1, 1) the area is
            // 8, second 0.25 and third 0.5, leaving 0.25. The sign of area cancels out, so corners
            // may run either way round.
            float area = b.Cross(c), second = p.Cross(c) / area, third = b.Cross(p) / area;
            return new Vector3(1 - second - third, second, third);
        }
    }
}
