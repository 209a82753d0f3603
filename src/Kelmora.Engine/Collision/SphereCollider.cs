namespace Kelmora.Engine.Collision;

/// <summary>A sphere. When its object is scaled unevenly, the largest of the three scales counts.</summary>
public sealed class SphereCollider : SolidCollider
{
    [Authored]
    public Vector3 Centre { get; set { field = value; Refit(); } }

    [Authored]
    public float Radius { get; set { field = value; Refit(); } } = 0.5f;

    private protected override RoundedBox GetShape(Vector3 scale) =>
        new(Transform.PointToWorld(Centre), Quaternion.Identity, default, Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
}
