/*
 * Builds the vertices and triangles of a mesh over the cells whose kind is wanted. A caller may
 * first drop small areas with KeepAreas, then runs Execute once and reads Positions and Indices.
 * Execute goes row by row, gives each wanted cell a vertex and joins it to the cells before it,
 * whose entries in _vertices are set by then. Stitch cuts triangles that reach unwanted cells, and
 * neighbouring triangles share the cut points through _border.
 */
using System.Runtime.InteropServices;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainCollider
{
    /// <summary>
    /// In raw height: -70 is about -2.2 units.
    /// </summary>
    private const int OceanBelow = -70;
    private const float RawPerUnit = 32;

    /// <summary>Covers the chosen cells with triangles, and cuts those at their border.</summary>
    internal sealed class GenerateMeshJob(HTerrainSystem terrain, TerrainType.Flags flags, bool invert, float interpolation)
    {
        private const int Outside = -1;

        private readonly List<Vector3> _positions = new(terrain.Width * terrain.Height);
        private readonly List<int> _indices = [];
        private readonly int[] _vertices = new int[terrain.Width * terrain.Height];
        /// <summary>
        /// Keyed by cell indices, not by vertices, with the wanted cell first.
        /// </summary>
        private readonly Dictionary<(int Inside, int Outside), int> _border = [];
        private readonly float _scale = terrain.Scale.ToFloat();
        /// <summary>
        /// Null until KeepAreas has run; then it alone decides which cells get a vertex.
        /// </summary>
        private bool[]? _kept;

        /// <summary>
        /// A view into the list, to be taken after Execute, since adding may move the contents.
        /// </summary>
        public ReadOnlySpan<Vector3> Positions => CollectionsMarshal.AsSpan(_positions);
        public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);

        /// <summary>Leaves out areas of no more than this many connected cells.</summary>
        public void KeepAreas(int threshold)
        {
            var runs = new List<CellRun>();
            for (var y = 0; y < terrain.Height; y++)
                for (var x = 0; x < terrain.Width; x++)
                {
                    if (!IsIncludedVert(x, y))
                        continue;
                    var first = x;
                    // Stops one past the run, which is its End. The outer loop then skips that
                    // cell, known to be unwanted: cells 2 to 4 give End 5, and the search goes on
                    // at 6.
                    while (x < terrain.Width && IsIncludedVert(x, y))
                        x++;
                    runs.Add(new(y, first, x));
                }
            var areas = new GenerateAreas(runs);
            _kept = new bool[_vertices.Length];
            for (var i = 0; i < runs.Count; i++)
                if (areas.GetCount(i) > threshold)
                    _kept.AsSpan(runs[i].First + runs[i].Row * terrain.Width, runs[i].Count).Fill(true);
        }

        public void Execute()
        {
            for (var y = 0; y < terrain.Height; y++)
                for (var x = 0; x < terrain.Width; x++)
                {
                    var index = x + y * terrain.Width;
                    _vertices[index] = (_kept?[index] ?? IsIncludedVert(x, y)) ? Add(PlaceOf(index) + AsideOf(index)) : Outside;
                    // The first row and column have no cells before them, but their vertices must
                    // be set for later triangles.
                    if (x == 0 || y == 0)
                        continue;
                    int low = index - terrain.Width - 1, high = index - 1;
                    // Odd rows lie half a cell further right, which decides the diagonal. Over an
                    // even row, low + 1 lies between high and index; over an odd one, index lies
                    // between low and low + 1.
                    if ((y - 1) % 2 == 0)
                    {
                        Stitch([low, high, low + 1]);
                        Stitch([high, index, low + 1]);
                    }
                    else
                    {
                        Stitch([low, high, index]);
                        Stitch([low, index, low + 1]);
                    }
                }
        }

        private bool IsIncludedVert(int x, int y)
        {
            var index = x + y * terrain.Width;
            // Low ground counts as ocean, whatever type its cell has.
            var type = terrain.HeightMap.HeightCells[index].Height < OceanBelow
                ? TerrainType.Flags.Ocean
                : terrain.TypeData.GetTypeById(terrain.HeightMap.TypeCells[index].Id).Type;
            return (type & flags) != 0 != invert;
        }

        /// <summary>
        /// Walks round the triangle, keeping wanted corners and adding a point on each side that
        /// crosses the border. One wanted corner gives three points, two give four, three give
        /// three and none gives nothing, so four places are enough.
        /// </summary>
        private void Stitch(ReadOnlySpan<int> corners)
        {
            Span<int> polygon = stackalloc int[4];
            var count = 0;
            for (var i = 0; i < corners.Length; i++)
            {
                int corner = corners[i], next = corners[(i + 1) % corners.Length];
                var isInside = _vertices[corner] != Outside;
                if (isInside)
                    polygon[count++] = _vertices[corner];
                if (isInside != (_vertices[next] != Outside))
                    polygon[count++] = isInside ? RequireBorder(corner, next) : RequireBorder(next, corner);
            }
            // A fan around the first point, from the back: four points give 2, 3, 0 and then 1, 2,
            // 0, which keeps the turning direction of the corners.
            for (; count > 2; count--)
                _indices.AddRange([polygon[count - 2], polygon[count - 1], polygon[0]]);
        }

        private int RequireBorder(int inside, int outside)
        {
            // Both triangles at a side ask with the same key, so they get one vertex and the mesh
            // has no seam there.
            if (!_border.TryGetValue((inside, outside), out var vertex))
                _border[(inside, outside)] = vertex = Add(Vector3.Lerp(PlaceOf(inside), PlaceOf(outside), interpolation));
            return vertex;
        }

        private int Add(Vector3 place)
        {
            _positions.Add(place);
            return _positions.Count - 1;
        }

        private Vector3 PlaceOf(int index)
        {
            var ground = new PointH(index % terrain.Width, index / terrain.Width).ToFloat2() * _scale;
            return new(ground.X, terrain.HeightMap.HeightCells[index].Height / RawPerUnit, ground.Y);
        }

        /// <summary>How far a cliff moves a cell aside.</summary>
        private Vector3 AsideOf(int index)
        {
            var offset = terrain.HeightMap.CliffCells[index].OffsetF * _scale;
            return new(offset.X, 0, offset.Y);
        }
    }
}
