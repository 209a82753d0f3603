namespace Kelmora.Engine;

/// <summary>A line that starts at a point and goes on forever; the direction has length 1.</summary>
public readonly record struct Ray
{
    public Ray(Vector3 origin, Vector3 direction)
    {
        Origin = origin;
        Direction = direction.Unit();
    }

    public Vector3 Origin { get; }
    public Vector3 Direction { get; }

    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>
    /// Finds the distance at which the ray meets a plane. Returns false when the ray is parallel to the plane or leads
    /// away from it.
    /// </summary>
    public bool Hit(Plane plane, out float distance)
    {
        var speed = Vector3.Dot(Direction, plane.Normal);
        var height = Vector3.Dot(Origin, plane.Normal) + plane.D;
        distance = MathF.Abs(speed) < 1e-7f ? 0 : -height / speed;
        return distance > 0;
    }
}
