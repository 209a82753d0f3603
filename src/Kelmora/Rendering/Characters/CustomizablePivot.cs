namespace Kelmora.Rendering;

/// <summary>
/// Marks a place on a part to which something can be attached. The name of the object is the name of the place.
/// </summary>
public sealed class CustomizablePivot : Component
{
    public Transform? ParentBone;

    internal CustomizablePart.TransformItem Describe()
    {
        var bone = ParentBone ?? Transform;
        return new(Name, bone, bone.PointToLocal(Transform.Position), Quaternion.Normalize(Quaternion.Inverse(bone.Rotation) * Transform.Rotation));
    }
}
