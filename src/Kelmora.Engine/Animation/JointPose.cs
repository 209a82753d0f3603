namespace Kelmora.Engine.Animation;

/// <summary>Where a part stands within its parent, and how much a layer has to say about it.</summary>
internal struct JointPose
{
    public Quaternion Turn;
    public Vector3 Place;
    public Vector3 Size;
    public float Cover;

    /// <summary>Lays another pose over this one as far as that has something to say.</summary>
    public void Blend(in JointPose other, float share)
    {
        Place = Vector3.Lerp(Place, other.Place, share);
        Size = Vector3.Lerp(Size, other.Size, share);
        Turn = Quaternion.Lerp(Turn, other.Turn, share);
    }
}
