namespace Kelmora.Engine.Graphics;

/// <summary>Draws a mesh that is moved by a skeleton. Its bounds follow the pose.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    internal static readonly List<SkinnedMeshRenderer> Skinned = [];

    private Matrix _place = Matrix.Identity;
    private Bounds _bounds;
    private int _slot;

    public Mesh? Mesh;

    /// <summary>The first bone of the skeleton, for code that replaces the bones.</summary>
    public Transform? RootBone;

    /// <summary>
    /// The bone for each bind pose of the mesh. Where one is missing, the renderer's own transform is used.
    /// </summary>
    public Transform?[] Bones = [];

    public override Bounds Bounds => Mesh is { } mesh ? Around(mesh) : new(Transform.Position, default);

    internal override Mesh? DrawnMesh => Mesh;
    internal override ref readonly Matrix DrawnPlace => ref _place;

    internal override Bounds DrawnBounds(Mesh mesh) => _bounds;

    /// <summary>Writes the mesh in its present pose into another mesh, in the renderer's own space.</summary>
    public void BakeMesh(Mesh target)
    {
        if (Mesh is not { } mesh)
        {
            target.Clear();
            return;
        }
        var positions = mesh.Positions.ToArray();
        var normals = mesh.Normals.ToArray();
        var weights = mesh.BoneWeights;
        var moves = new Matrix[weights.IsEmpty ? 0 : mesh.BindPoses.Length];
        for (var bone = 0; bone < moves.Length; bone++)
            moves[bone] = Transform.WorldToLocal * MatrixOf(mesh, bone);
        for (var v = 0; v < weights.Length; v++)
        {
            var (b0, b1, b2, b3, w0, w1, w2, w3) = weights[v];
            var position = positions[v];
            positions[v] =
                (moves[b0].Point(position) * w0 + moves[b1].Point(position) * w1 + moves[b2].Point(position) * w2 + moves[b3].Point(position) * w3) / 255;
            if (normals.Length == 0)
                continue;
            var normal = normals[v];
            normals[v] =
                (moves[b0].Direction(normal) * w0 + moves[b1].Direction(normal) * w1 + moves[b2].Direction(normal) * w2
                    + moves[b3].Direction(normal) * w3).Unit();
        }
        target.SetPositions(positions);
        target.SetNormals(normals);
        target.SetTangents(mesh.Tangents);
        target.SetColors(mesh.Colors);
        target.SubMeshCount = mesh.SubMeshCount;
        var indices = new List<int>();
        for (var i = 0; i < mesh.SubMeshCount; i++)
        {
            mesh.GetIndices(i, indices);
            target.SetIndices(i, indices.ToArray());
        }
    }

    /// <summary>The matrix that moves the vertices of a bone from the mesh into the world.</summary>
    internal Matrix MatrixOf(Mesh mesh, int bone)
    {
        ref readonly var place = ref (bone < Bones.Length && Bones[bone] is { } found ? found : Transform).LocalToWorld;
        return place * mesh.BindPoses[bone];
    }

    /// <summary>Takes over the pose of this frame.</summary>
    /// <param name="start">
    /// The position of the renderer's bones in the texture of all bones; -1 for a mesh without bones.
    /// </param>
    internal void Prepare(Mesh mesh, int start)
    {
        // The last row of a placement is always 0, 0, 0, 1, so its first number can carry the position of the bones to
        // the shader.
        _place = start < 0 ? Transform.LocalToWorld : Transform.LocalToWorld.With(3, 0, -(start + 1));
        _bounds = Around(mesh);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _slot = Skinned.Count;
        Skinned.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Skinned[_slot] = Skinned[^1];
        Skinned[_slot]._slot = _slot;
        Skinned.RemoveAt(Skinned.Count - 1);
    }

    private Bounds Around(Mesh mesh)
    {
        var parts = mesh.BoneBounds;
        if (parts.IsEmpty)
            return mesh.Bounds.Transformed(Transform.LocalToWorld);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (var bone = 0; bone < parts.Length; bone++)
        {
            // No vertex is moved by this bone.
            if (parts[bone].Extents.X < 0)
                continue;
            var moved = parts[bone].Transformed(MatrixOf(mesh, bone));
            min = Vector3.Min(min, moved.Min);
            max = Vector3.Max(max, moved.Max);
        }
        return Bounds.FromMinMax(min, max);
    }
}
