namespace Kelmora.Engine.Collision;

/// <summary>An upright cylinder with round ends, which turns with its object.</summary>
public sealed class CapsuleCollider : SolidCollider
{
    [Authored]
    public Vector3 Centre { get; set { field = value; Refit(); } }

    [Authored]
    public float Radius { get; set { field = value; Refit(); } } = 0.5f;

    /// <summary>The distance from end to end, including both round ends.</summary>
    [Authored]
    public float Height { get; set { field = value; Refit(); } } = 2;

    private protected override RoundedBox GetShape(Vector3 scale)
    {
        var radius = Radius * MathF.Max(scale.X, scale.Z);
        var half = MathF.Max(0, Height * scale.Y * 0.5f - radius);
        return new(Transform.PointToWorld(Centre), Transform.Rotation, new Vector3(0, half, 0), radius);
    }
}
