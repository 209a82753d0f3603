namespace Kelmora.Rendering;

partial class CustomizablePart
{
    /// <summary>A shape that hides what is inside it.</summary>
    /// <param name="InverseTransform">The matrix from the combined mesh to the shape at unit size.</param>
    public readonly record struct MaskItem(CustomizableMask.Shapes Shape, Matrix InverseTransform)
    {
        public bool Contains(Vector3 position)
        {
            var p = InverseTransform.Point(position);
            return Shape switch
            {
                CustomizableMask.Shapes.Sphere => p.LengthSquared() < 1,
                CustomizableMask.Shapes.Box => MathF.Abs(p.X) <= 1 && MathF.Abs(p.Y) <= 1 && MathF.Abs(p.Z) <= 1,
                _ => false,
            };
        }
    }

    /// <summary>A named place on a bone to which something can be attached.</summary>
    public readonly record struct TransformItem(string? Name, Transform? ParentBone, Vector3 LocalPosition, Quaternion LocalRotation)
    {
        public bool IsValid => !string.IsNullOrEmpty(Name) && ParentBone is { SceneObject: { } bone } && bone.IsAlive();
        public Vector3 Position => ParentBone!.PointToWorld(LocalPosition);
        public Quaternion Rotation => ParentBone!.Rotation * LocalRotation;
        public Vector3 Forward => Rotation.Rotate(Vector3.UnitZ);
    }
}
