/*
 * Keeps a mesh's vertex channels and indices in two buffers, described by one vertex array.
 * Refresh uploads everything again when the mesh's version has changed: Upload and UploadBones
 * place each channel behind the last and point its attribute there. It then checks every sub-mesh
 * against the vertex count and keeps the outcome in _parts, which TryGetPart reads at draw time
 * without looking at the indices again.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// A mesh on the graphics card: one buffer with all vertex channels, one after another, and one with all indices.
/// </summary>
internal sealed unsafe class GlMesh : GlTwin
{
    public const uint FirstInstanceAttribute = 8;
    private const uint BonesAttribute = 12;

    private readonly uint _vertices;
    private readonly uint _indices;
    private nuint _vertexBytes;
    private nuint _indexBytes;
    /// <summary>
    /// Same order and count as the mesh's sub-meshes at the last Refresh. Unsound parts stay in the
    /// list so that the numbers of later ones don't shift.
    /// </summary>
    private readonly List<(SubMesh Part, bool IsSound)> _parts = [];

    public GlMesh(GlDevice device) : base(device)
    {
        Array = Own(GlKind.VertexArray, Gl.GenVertexArray());
        _vertices = Own(GlKind.Buffer, Gl.GenBuffer());
        _indices = Own(GlKind.Buffer, Gl.GenBuffer());
    }

    public uint Array { get; }

    /// <summary>
    /// Finds the index range of a sub-mesh. Returns false when the sub-mesh doesn't exist, is empty, or has indices
    /// without a vertex.
    /// </summary>
    public bool TryGetPart(int subMesh, out SubMesh part)
    {
        // The cast turns a negative number into a huge one, so a single comparison rejects both
        // ends of the range.
        part = default;
        if ((uint)subMesh >= (uint)_parts.Count || !_parts[subMesh].IsSound)
            return false;
        part = _parts[subMesh].Part;
        return true;
    }

    public void Refresh(Mesh mesh)
    {
        Version = mesh.Version;
        // Has to come first: the attribute pointers and the index buffer bound below are recorded
        // in whichever vertex array is bound.
        Device.BindVertexArray(Array);
        // Room for every channel at its widest, with four floats per texture coordinate. Empty or
        // narrower channels take less, and the rest of the buffer stays unused.
        var size = (nuint)(mesh.VertexCount * (12 + 12 + 16 + 4 + 16 * Mesh.TexCoordChannels + sizeof(BoneWeights)));
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        // The buffer gets new memory each time, because the graphics card may still be drawing from the old one.
        if (_vertexBytes < size || _vertexBytes > size * 4)
            _vertexBytes = size;
        Gl.BufferData(BufferTargetARB.ArrayBuffer, _vertexBytes, null, BufferUsageARB.DynamicDraw);

        nint at = 0;
        Upload(0, 3, VertexAttribPointerType.Float, false, MemoryMarshal.AsBytes(mesh.Positions), ref at);
        Upload(1, 3, VertexAttribPointerType.Float, false, MemoryMarshal.AsBytes(mesh.Normals), ref at);
        Upload(2, 4, VertexAttribPointerType.Float, false, MemoryMarshal.AsBytes(mesh.Tangents), ref at);
        Upload(3, 4, VertexAttribPointerType.UnsignedByte, true, MemoryMarshal.AsBytes(mesh.Colors), ref at);
        for (var i = 0; i < Mesh.TexCoordChannels; i++)
            Upload((uint)(4 + i), mesh.TexCoordWidth(i), VertexAttribPointerType.Float, false, MemoryMarshal.AsBytes(mesh.TexCoords(i)), ref at);
        UploadBones(mesh.BoneWeights, at);
        Device.PointInstancesAt(0);

        var indices = mesh.Indices;
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        size = (nuint)(indices.Length * sizeof(int));
        if (_indexBytes < size || _indexBytes > size * 4)
            _indexBytes = size;
        Gl.BufferData(BufferTargetARB.ElementArrayBuffer, _indexBytes, null, BufferUsageARB.DynamicDraw);
        if (size > 0)
            Gl.BufferSubData<int>(BufferTargetARB.ElementArrayBuffer, 0, indices);

        _parts.Clear();
        for (var i = 0; i < mesh.SubMeshCount; i++)
        {
            var part = mesh.GetSubMesh(i);
            var isSound = part.IndexCount > 0 && mesh.VertexCount > 0;
            // The part's range must lie within the indices, or Slice throws. With 4 vertices and a
            // BaseVertex of 2, index 1 gives 3 and passes, while index 2 gives 4 and makes the
            // whole part unsound. A negative sum fails too, as the cast makes it huge.
            foreach (var index in indices.Slice(part.IndexStart, part.IndexCount))
                isSound &= (uint)(index + part.BaseVertex) < (uint)mesh.VertexCount;
            if (!isSound && part.IndexCount > 0)
                Log.Error($"Sub-mesh {i} of mesh \"{mesh.Name}\" points past its {mesh.VertexCount} vertices and is not drawn.");
            _parts.Add((part, isSound));
        }
    }

    private void UploadBones(ReadOnlySpan<BoneWeights> weights, nint at)
    {
        if (weights.IsEmpty)
        {
            Gl.DisableVertexAttribArray(BonesAttribute);
            Gl.DisableVertexAttribArray(BonesAttribute + 1);
            return;
        }
        Gl.BufferSubData(BufferTargetARB.ArrayBuffer, at, weights);
        for (uint i = 0; i < 2; i++)
        {
            Gl.EnableVertexAttribArray(BonesAttribute + i);
            // Both attributes step through the same structs. The first reads bytes 0 to 3 as
            // numbers from 0 to 255, the second reads bytes 4 to 7 scaled to the range 0 to 1.
            Gl.VertexAttribPointer(BonesAttribute + i, 4, VertexAttribPointerType.UnsignedByte, i == 1, (uint)sizeof(BoneWeights), (void*)(at + i * 4));
        }
    }

    private void Upload(uint attribute, int width, VertexAttribPointerType type, bool normalized, ReadOnlySpan<byte> data, ref nint at)
    {
        if (data.IsEmpty)
        {
            Gl.DisableVertexAttribArray(attribute);
            return;
        }
        Gl.BufferSubData(BufferTargetARB.ArrayBuffer, at, data);
        Gl.EnableVertexAttribArray(attribute);
        // A stride of 0 means tightly packed, which fits because each channel is one unbroken run.
        // An empty channel returns earlier and doesn't move the position.
        Gl.VertexAttribPointer(attribute, width, type, normalized, 0, (void*)at);
        at += data.Length;
    }
}
