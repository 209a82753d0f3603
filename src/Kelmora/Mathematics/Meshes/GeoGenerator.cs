using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// Builds one mesh in a <see cref="Geometry"/>: append to it, push it to a mesh, then dispose this. Disposing clears
/// the geometry, so that all generators can share one.
/// </summary>
public readonly struct GeoGenerator : IDisposable
{
    public readonly Geometry Geometry;

    public GeoGenerator(Geometry geometry)
    {
        Geometry = geometry;
        geometry.ActiveBatch = null;
    }

    public GeoGenerator(Geometry geometry, bool normals, bool colors, bool uvs)
        : this(geometry, normals, colors, uvs ? 2 : 0)
    {
    }

    /// <param name="uvs">How many numbers a texture coordinate has; 0 for no texture coordinates.</param>
    public GeoGenerator(Geometry geometry, bool normals, bool colors, int uvs) : this(geometry)
    {
        geometry.RequireNormals(normals);
        geometry.RequireColors(colors);
        geometry.RequireUvChannel(uvs > 0, 0, uvs);
    }

    public int VertexCount => Geometry.Vertices.Count;

    /// <summary>
    /// Selects the batch that indices are added to. Null keeps the selected one, or selects the first.
    /// </summary>
    public Geometry.Batch RequireBatch(Material? material = null)
    {
        if (material.IsAlive())
            Geometry.ActiveBatch = Geometry.RequireBatch(material);
        else
            Geometry.ActiveBatch ??= Geometry.Batches.Count > 0 ? Geometry.Batches[0] : Geometry.RequireBatch(null);
        return Geometry.ActiveBatch;
    }

    public int AppendVertex(in MeshVertex vert) => Geometry.AppendVertex(vert);

    public Mesh PushToMesh(Mesh mesh)
    {
        Geometry.PushToMesh(mesh);
        return mesh;
    }

    /// <summary>Writes the geometry into the filter's mesh, which is created if there is none.</summary>
    public Mesh PushToMesh(MeshFilter filter)
    {
        if (!filter.Mesh.IsAlive())
            filter.Mesh = new Mesh();
        return PushToMesh(filter.Mesh);
    }

    /// <summary>Appends the vertices and indices of a mesh, placed by a matrix.</summary>
    /// <param name="materials">One for each sub-mesh. Null puts all in one batch; an empty array adds no
    /// indices.</param>
    public void AppendMesh(Mesh mesh, in Matrix tform, Material?[]? materials = null)
    {
        int vStart = VertexCount, count = mesh.VertexCount;
        var isPlaced = tform != Matrix.Identity;
        if (isPlaced)
        {
            foreach (var position in mesh.Positions)
                Geometry.Vertices.Add(tform.Point(position));
        }
        else
        {
            Geometry.Vertices.AddRange(mesh.Positions);
        }

        if (Geometry.UseNormals)
        {
            AppendOrDefault(Geometry.Normals!, mesh.Normals, count, Vector3.UnitY);
            if (isPlaced && mesh.Normals.Length == count)
            {
                foreach (ref var normal in CollectionsMarshal.AsSpan(Geometry.Normals)[^count..])
                    normal = tform.Direction(normal);
            }
        }

        if (Geometry.UseColors)
            AppendOrDefault(Geometry.Colors!, mesh.Colors, count, Color32.White);

        for (var c = 0; c < Geometry.Uvs.Length; c++)
        {
            if (!Geometry.IsUsed(c) || Geometry.Uvs[c] is not List<Vector2> uvs)
                continue;
            using var scratch = new StaticList<Vector2>();
            mesh.GetTexCoords(c, scratch.Items);
            AppendOrDefault(uvs, CollectionsMarshal.AsSpan(scratch.Items), count, default);
        }

        if (materials is not { Length: 0 })
            PushIndices(mesh, vStart, materials);
    }

    /// <summary>Appends the indices of all sub-meshes, for vertices that begin at a given index.</summary>
    public void PushIndices(Mesh mesh, int vStart, Material?[]? materials = null)
    {
        for (var m = 0; m < mesh.SubMeshCount; m++)
            PushIndices(mesh, vStart, Geometry.RequireBatch(materials?[m]), m);
    }

    public void PushIndices(Mesh mesh, int vStart, Geometry.Batch batch, int m)
    {
        var part = mesh.GetSubMesh(m);
        batch.AddIndices(mesh.Indices.Slice(part.IndexStart, part.IndexCount), vStart + part.BaseVertex);
    }

    public void Dispose() => Geometry?.Clear();

    private static void AppendOrDefault<T>(List<T> outList, ReadOnlySpan<T> inArr, int count, T defValue)
    {
        if (inArr.Length == count)
        {
            outList.AddRange(inArr);
            return;
        }

        for (var i = 0; i < count; i++)
            outList.Add(defValue);
    }
}
