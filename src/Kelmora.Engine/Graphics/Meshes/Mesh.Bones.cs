namespace Kelmora.Engine.Graphics;

public partial class Mesh
{
    private VertexChannel<BoneWeights> _boneWeights;
    private Matrix[] _bindPoses = [];
    private Bounds[] _boneBounds = [];
    private int _boneBoundsVersion = -1;

    /// <summary>The bones and weights of each vertex; empty for a mesh without a skeleton.</summary>
    public ReadOnlySpan<BoneWeights> BoneWeights => _boneWeights.Items;

    /// <summary>
    /// For each bone, the matrix from the mesh's space to the bone's, in the pose in which the mesh was made.
    /// </summary>
    public ReadOnlySpan<Matrix> BindPoses
    {
        get => _bindPoses;
        set
        {
            _bindPoses = value.ToArray();
            MarkChanged();
        }
    }

    public void SetBoneWeights(ReadOnlySpan<BoneWeights> values) => Set(ref _boneWeights, values);

    /// <summary>
    /// For each bone, the box around the vertices that it moves, in the pose in which the mesh was made. A bone without
    /// vertices has a box of negative size.
    /// </summary>
    internal ReadOnlySpan<Bounds> BoneBounds
    {
        get
        {
            if (_boneBoundsVersion != Version)
            {
                _boneBoundsVersion = Version;
                _boneBounds = _boneWeights.Count == 0 ? [] : FindBoneBounds();
            }
            return _boneBounds;
        }
    }

    private Bounds[] FindBoneBounds()
    {
        var bounds = new Bounds[_bindPoses.Length];
        Array.Fill(bounds, new(default, new(-1)));
        var positions = Positions;
        for (var v = 0; v < positions.Length; v++)
        {
            var weights = BoneWeights[v];
            Include(weights.Bone0, weights.Weight0);
            Include(weights.Bone1, weights.Weight1);
            Include(weights.Bone2, weights.Weight2);
            Include(weights.Bone3, weights.Weight3);

            void Include(int bone, int weight)
            {
                if (weight > 0 && bone < bounds.Length)
                    bounds[bone] = bounds[bone].Extents.X < 0 ? new(_positions.Items[v], default) : bounds[bone].Including(_positions.Items[v]);
            }
        }
        return bounds;
    }
}
