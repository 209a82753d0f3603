using System.Collections;
using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

/// <summary>
/// A mesh under construction: its vertices, and one batch of indices for each material. It is filled by a <see
/// cref="GeoGenerator"/>, and its lists are reused for the next mesh.
/// </summary>
public partial class Geometry
{
    private const int ChannelCount = 4;

    /// <summary>A geometry that all generators share. Each clears it after use.</summary>
    public static readonly Geometry Instance = new();

    public readonly List<Vector3> Vertices = [];

    /// <summary>The texture coordinates by channel: each is a list of 2D, 3D or 4D vectors, or null.</summary>
    public readonly IList?[] Uvs = new IList?[ChannelCount];

    public readonly List<Batch> Batches = [];

    public List<Vector3>? Normals;
    public List<Color32>? Colors;
    public bool UseNormals;
    public bool UseColors;

    /// <summary>Bit c is set while texture channel c is in use.</summary>
    public int UvChannels;

    /// <summary>The batch to which the present generator adds indices.</summary>
    internal Batch? ActiveBatch;

    public void RequireNormals(bool enable)
    {
        UseNormals = enable;
        if (enable)
            Normals ??= [];
    }

    public void RequireColors(bool enable)
    {
        UseColors = enable;
        if (enable)
            Colors ??= [];
    }

    public void RequireUvs(bool enable, int size) => RequireUvChannel(enable, 0, size);

    /// <param name="size">How many numbers a texture coordinate has: 2, 3 or 4.</param>
    public void RequireUvChannel(bool enable, int channel, int size)
    {
        if (!enable)
        {
            UvChannels &= ~(1 << channel);
            return;
        }

        if (Uvs[channel] is not { } list || WidthOf(list) != size)
        {
            Uvs[channel] = size switch
            {
                2 => new List<Vector2>(),
                3 => new List<Vector3>(),
                4 => new List<Vector4>(),
                _ => throw new NotImplementedException($"Texture coordinates of {size} numbers."),
            };
        }

        UvChannels |= 1 << channel;
    }

    /// <summary>Appends a vertex and returns its index.</summary>
    public int AppendVertex(in MeshVertex vert)
    {
        Vertices.Add(vert.Position);
        if (UseNormals)
            Normals!.Add(vert.Normal);
        if (UseColors)
            Colors!.Add(vert.Color);
        if (UvChannels != 0)
        {
            AppendUv(0, vert.Uv0);
            AppendUv(1, vert.Uv1);
            AppendUv(2, vert.Uv2);
            AppendUv(3, vert.Uv3);
        }

        return Vertices.Count - 1;
    }

    public void Clear()
    {
        Vertices.Clear();
        Normals?.Clear();
        Colors?.Clear();
        foreach (var uvs in Uvs)
            uvs?.Clear();
        foreach (var batch in Batches)
        {
            batch.Material = null;
            batch.Indices.Clear();
        }

        ActiveBatch = null;
    }

    /// <summary>Writes the geometry into a mesh, with one sub-mesh for each batch.</summary>
    public void PushToMesh(Mesh mesh)
    {
        var batchCount = GetBatchCount();
        if (Vertices.Count < mesh.VertexCount)
            mesh.Clear();
        if (batchCount != mesh.SubMeshCount)
            mesh.SubMeshCount = batchCount;

        mesh.SetPositions(CollectionsMarshal.AsSpan(Vertices));
        if (UseNormals)
            mesh.SetNormals(CollectionsMarshal.AsSpan(Normals));
        if (UseColors)
            mesh.SetColors(CollectionsMarshal.AsSpan(Colors));
        for (var c = 0; c < ChannelCount; c++)
        {
            if (IsUsed(c))
                PushUvs(mesh, c);
        }

        for (var i = 0; i < batchCount; i++)
            mesh.SetIndices(i, MemoryMarshal.Cast<uint, int>(CollectionsMarshal.AsSpan(Batches[i].Indices)), Batches[i].Topology);
        mesh.RecalculateBounds();
    }

    internal bool IsUsed(int channel) => (UvChannels & (1 << channel)) != 0;

    private void PushUvs(Mesh mesh, int channel)
    {
        switch (Uvs[channel])
        {
            case List<Vector2> uvs: mesh.SetTexCoords(channel, CollectionsMarshal.AsSpan(uvs)); break;
            case List<Vector3> uvs: mesh.SetTexCoords(channel, CollectionsMarshal.AsSpan(uvs)); break;
            case List<Vector4> uvs: mesh.SetTexCoords(channel, CollectionsMarshal.AsSpan(uvs)); break;
        }
    }

    private void AppendUv(int channel, Vector4 uv)
    {
        if (!IsUsed(channel))
            return;
        switch (Uvs[channel])
        {
            case List<Vector2> uvs: uvs.Add(new Vector2(uv.X, uv.Y)); break;
            case List<Vector3> uvs: uvs.Add(new Vector3(uv.X, uv.Y, uv.Z)); break;
            case List<Vector4> uvs: uvs.Add(uv); break;
        }
    }

    private static int WidthOf(IList list) => list switch { List<Vector2> => 2, List<Vector3> => 3, _ => 4 };
}
