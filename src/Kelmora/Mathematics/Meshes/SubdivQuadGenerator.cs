using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

/// <summary>
/// A regular grid: append its vertices row by row, and disposing closes them into quadrilaterals.
/// </summary>
public readonly struct SubdivQuadGenerator : IDisposable
{
    public readonly GeoGenerator GeoGenerator;

    /// <summary>Vertices per row, and rows.</summary>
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

    /// <summary>The diagonals alternate from row to row.</summary>
    public void Dispose()
    {
        for (int r = 0; r < Size.Y - 1; r++)
        {
            for (int k = 0; k < Size.X - 1; k++)
            {
                int row0 = _vStart + (r + 1) * Size.X + k, row1 = _vStart + r * Size.X + k;
                if (r % 2 == 0)
                    AppendQuadI(_batch, row0, row1);
                else
                    AppendQuad(_batch, row0, row1);
            }
        }
    }

    /// <summary>Two triangles between a corner of one row and that of the row below.</summary>
    public static void AppendQuad(Geometry.Batch batch, int row0, int row1)
    {
        batch.AddIndices([row0, row0 + 1, row1 + 1], 0);
        batch.AddIndices([row0, row1 + 1, row1], 0);
    }

    /// <summary>The same with the other diagonal.</summary>
    public static void AppendQuadI(Geometry.Batch batch, int row0, int row1)
    {
        batch.AddIndices([row0, row0 + 1, row1], 0);
        batch.AddIndices([row0 + 1, row1 + 1, row1], 0);
    }
}
