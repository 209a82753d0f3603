/*
 * Keeps the world-space shape that GetShape builds in Place. Hit and Touches read only this stored
 * copy, so after a move or change Place has to run before they are asked.
 */
namespace Kelmora.Engine.Collision;

/// <summary>Base of the colliders that have a simple solid shape.</summary>
public abstract class SolidCollider : Collider
{
    private RoundedBox _shape;

    internal override Bounds Place()
    {
        ref readonly var matrix = ref Transform.LocalToWorld;
        // Axis lengths are never negative, so mirroring doesn't reach GetShape.
        _shape = GetShape(new Vector3(matrix.AxisX.Length(), matrix.AxisY.Length(), matrix.AxisZ.Length()));
        return _shape.Bounds;
    }

    internal override bool Hit(Ray ray, float maxDistance, out float distance) =>
        _shape.Hit(ray, out distance) && distance <= maxDistance;

    internal override bool Touches(Vector3 centre, float radius) => _shape.Touches(centre, radius);

    private protected abstract RoundedBox GetShape(Vector3 scale);
}
