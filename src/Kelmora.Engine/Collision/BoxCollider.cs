/*
 * Gives SolidCollider a world-space box of radius 0, from half the scaled size; taking absolute
 * values makes a negative size act like a positive one.
 */
namespace Kelmora.Engine.Collision;

/// <summary>A box that turns with its object.</summary>
public sealed class BoxCollider : SolidCollider
{
    [Authored]
    public Vector3 Centre { get; set { field = value; Refit(); } }

    [Authored]
    public Vector3 Size { get; set { field = value; Refit(); } } = Vector3.One;

    private protected override RoundedBox GetShape(Vector3 scale) =>
        new(Transform.PointToWorld(Centre), Transform.Rotation, Vector3.Abs(Size * scale) * 0.5f, 0);
}
