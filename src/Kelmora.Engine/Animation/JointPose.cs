namespace Kelmora.Engine.Animation;

/// <summary>
/// The placement of a part within its parent. <see cref="Cover"/> is the share, 0 to 1, with which a layer decides this
/// placement.
/// </summary>
internal struct JointPose
{
    public Quaternion Turn;
    public Vector3 Place;
    public Vector3 Size;
    public float Cover;

    /// <summary>Mixes this placement with another one: at share 1 it becomes the other.</summary>
    public void Blend(in JointPose other, float share)
    {
        Place = Vector3.Lerp(Place, other.Place, share);
        Size = Vector3.Lerp(Size, other.Size, share);
        Turn = Quaternion.Lerp(Turn, other.Turn, share);
    }
}
