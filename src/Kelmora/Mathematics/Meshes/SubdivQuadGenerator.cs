using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

/// <summary>Builds a regular grid: append its vertices row by row, then dispose this to connect them.</summary>
public readonly struct SubdivQuadGenerator : IDisposable
{
    public readonly GeoGenerator GeoGenerator;

    /// <summary>The number of vertices in a row, and the number of rows.</summary>
    public readonly Int2 Size;

    private readonly int _vStart;
    private readonly Geometry.Batch _batch;

    public SubdivQuadGenerator(GeoGenerator geoGenerator, Int2 size)
    {
        GeoGenerator = geoGenerator;
        Size = size;
        _vStart = geoGenerator.VertexCount;
        _batch = geoGenerator.RequireBatch();
    }

    public int AppendVertex(in MeshVertex vert) => GeoGenerator.AppendVertex(vert);

    /// <summary>Connects the vertices by triangles, whose diagonals alternate from row to row.</summary>
    public void Dispose()
    {
        for (var r = 0; r < Size.Y - 1; r++)
        {
            for (var k = 0; k < Size.X - 1; k++)
            {
                int row0 = _vStart + (r + 1) * Size.X + k, row1 = _vStart + r * Size.X + k;
                if (r % 2 == 0)
                    AppendQuadI(_batch, row0, row1);
                else
                    AppendQuad(_batch, row0, row1);
            }
        }
    }

    /// <summary>Appends two triangles between a vertex, its neighbour in the row, and the two below them.</summary>
    public static void AppendQuad(Geometry.Batch batch, int row0, int row1)
    {
        batch.AddIndices([row0, row0 + 1, row1 + 1], 0);
        batch.AddIndices([row0, row1 + 1, row1], 0);
    }

    /// <summary>Does the same as <see cref="AppendQuad"/> with the other diagonal.</summary>
    public static void AppendQuadI(Geometry.Batch batch, int row0, int row1)
    {
        batch.AddIndices([row0, row0 + 1, row1], 0);
        batch.AddIndices([row0 + 1, row1 + 1, row1], 0);
    }
}
