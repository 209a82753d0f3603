using System.Globalization;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>The circle that rounds the corner between a ray and a line.</summary>
    public readonly record struct IntersectionCircle(Vector2 Start, Vector2 Direction, float ArcAngle, float Radius)
    {
        public Vector2 Centre => Start + Normal(Direction) * Radius;

        public override string ToString() =>
            string.Create(CultureInfo.InvariantCulture, $"R:{Radius} A:{ArcAngle} C:{Centre}");
    }

    /// <summary>The point where two lines cross.</summary>
    public static Vector2 Collide(Vector2 t0p, Vector2 t0d, Vector2 t1p, Vector2 t1d)
    {
        var k = (t0d.Y * (t0p.X - t1p.X) - (t0p.Y - t1p.Y) * t0d.X) / (t0d.Y * t1d.X - t1d.Y * t0d.X);
        return t1p + t1d * k;
    }

    /// <summary>Rounds the corner between a ray leaving t0p and the line through t1p; radius 0 when they do not meet.</summary>
    public static IntersectionCircle IntersectCurve(Vector2 t0p, Vector2 t0d, Vector2 t1p, Vector2 t1d)
    {
        var x = t0d.Cross(t1d);
        var between = t1p - t0p;
        var meet = x * (t0d.Y * (t0p.X - t1p.X) - (t0p.Y - t1p.Y) * t0d.X) > float.Epsilon
            && -x * (-between.X * t1d.Y + between.Y * t1d.X) > float.Epsilon
            && Math.Abs(Vector2.Dot(t0d, t1d)) < 0.9999f;
        if (!meet)
            return new IntersectionCircle(t0p, t0d, 0, 0);

        var angle = MathF.Acos(Vector2.Dot(t0d, t1d));
        var nearer = Math.Min(Math.Abs(between.Cross(t0d)), Math.Abs(between.Cross(t1d)));
        var radius = nearer / MathF.Cos((MathF.PI - angle) / 2) * 0.5f / MathF.Sin(angle / 2);
        if (Math.Abs(radius) > 1000)
            throw new InvalidOperationException("Radius is " + radius.ToString(CultureInfo.InvariantCulture));
        return new IntersectionCircle(t0p, t0d, angle, -x < 0 ? -radius : radius);
    }
}
