namespace Kelmora.Rendering;

/// <summary>One piece of a character's look.</summary>
[StandIn]
public class CustomizablePart
{
    /// <summary>A named place on a bone to which something can be attached.</summary>
    public readonly record struct TransformItem(string? Name, Transform? ParentBone, Vector3 LocalPosition, Quaternion LocalRotation)
    {
        public bool IsValid => !string.IsNullOrEmpty(Name) && ParentBone.IsAlive();
        public Vector3 Position => ParentBone!.PointToWorld(LocalPosition);
        public Quaternion Rotation => ParentBone!.Rotation * LocalRotation;
        public Vector3 Forward => Rotation.Rotate(Vector3.UnitZ);
    }
}
