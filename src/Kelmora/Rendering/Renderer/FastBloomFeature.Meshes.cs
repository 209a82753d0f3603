using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

// Coarse meshes for the glow. The glow is soft, so reading it at the vertices is enough, and costs much less than at each pixel.
public sealed partial class FastBloomFeature
{
    // While the player drags the edge of the window, there are hundreds of sizes, with some megabytes for each mesh.
    private const int MostMeshes = 12;

    private readonly Dictionary<(int CountX, int CountY, bool HasCentres), Mesh> _tesselatedMeshes = [];

    /// <summary>A mesh over the square from 0 to 1, whose inner vertices lie in the middle of a texture's pixels.</summary>
    public Mesh RequireTesselatedQuadMesh(int countX, int countY)
    {
        if (_tesselatedMeshes.TryGetValue((countX, countY, false), out var known))
            return known;
        var (positions, indices) = (new List<Vector3>(), new List<int>());
        var width = countX + 2;
        for (var row = 0; row < countY + 2; row++)
            for (var column = 0; column < width; column++)
                positions.Add(new((column - 0.5f) / countX, (row - 0.5f) / countY, 0));
        for (var row = 0; row <= countY; row++)
            for (var column = 0; column <= countX; column++)
            {
                var above = row * width + column;
                var below = above + width;
                indices.AddRange([above, above + 1, below + 1, above, below + 1, below]);
            }
        return Keep(countX, countY, hasCentres: false, positions, indices);
    }

    /// <summary>A mesh over the square from 0 to 1, with cells of four triangles around their middle.</summary>
    public Mesh RequireTesselatedMesh(int countX, int countY)
    {
        if (_tesselatedMeshes.TryGetValue((countX, countY, true), out var known))
            return known;
        var (positions, indices) = (new List<Vector3>(), new List<int>());
        var width = 2 * countX + 1;
        for (var row = 0; row <= countY; row++)
            for (var column = 0; column <= countX; column++)
            {
                positions.Add(new((float)column / countX, (float)row / countY, 0));
                if (row == countY || column == countX)
                    continue;
                positions.Add(new((column + 0.5f) / countX, (row + 0.5f) / countY, 0));
                // The last row only has corners.
                var step = row + 1 < countY ? 2 : 1;
                var middle = row * width + 2 * column + 1;
                var below = (row + 1) * width + step * column;
                indices.AddRange([middle, middle - 1, middle + 1, middle, below, middle - 1, middle, below + step, below, middle, middle + 1, below + step]);
            }
        return Keep(countX, countY, hasCentres: true, positions, indices);
    }

    private Mesh Keep(int countX, int countY, bool hasCentres, List<Vector3> positions, List<int> indices)
    {
        if (_tesselatedMeshes.Count == MostMeshes)
        {
            foreach (var old in _tesselatedMeshes.Values)
                old.Destroy();
            _tesselatedMeshes.Clear();
        }
        var mesh = new Mesh($"Tesselated {countX} x {countY}");
        mesh.SetPositions([.. positions]);
        mesh.SetIndices(0, [.. indices]);
        return _tesselatedMeshes[(countX, countY, hasCentres)] = mesh;
    }
}
