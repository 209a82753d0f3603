namespace Kelmora.Engine.Graphics;

public partial class Mesh
{
    private VertexChannel<BoneWeights> _boneWeights;
    private Matrix[] _bindPoses = [];

    /// <summary>Empty on a mesh that no skeleton moves.</summary>
    public ReadOnlySpan<BoneWeights> BoneWeights => _boneWeights.Items;

    /// <summary>For each bone, from the mesh into the bone as it stood when the mesh was made.</summary>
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
}
