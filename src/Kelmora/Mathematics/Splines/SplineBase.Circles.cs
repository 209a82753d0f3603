using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class SplineBase
{
    private const float FullTurn = 6.2831855f;

    /// <summary>
    /// The radius of two equal circles that touch each other, one tangent to the start direction at the start, the
    /// other to the end direction at the end. It is 0 when a straight line joins both ends.
    /// </summary>
    /// <param name="position">The way from start to end.</param>
    /// <param name="normal">The sum of the normals at both ends.</param>
    public static float Circular_ComputeRadius(Vector2 position, Vector2 normal, bool reverse) =>
        Circular_ComputeRadius(position, normal, reverse, 4);

    public static float Circular_ComputeRadiusOneway(Vector2 position, Vector2 normal, bool reverse) =>
        Circular_ComputeRadius(position, normal, reverse, 1);

    public static float Circular_ComputeRadius(Vector2 p, Vector2 n, bool reverse, float rFator)
    {
        float k = n.LengthSquared() - rFator, pn = Vector2.Dot(p, n);
        if (Math.Abs(k) >= 1e-6f)
        {
            var root = MathF.Sqrt(pn * pn - p.LengthSquared() * k);
            return (pn + (reverse ? -root : root)) / k;
        }

        return Math.Abs(pn) < 1e-11f ? 0 : p.LengthSquared() / (2 * pn);
    }

    /// <summary>Computes the lengths of the two arcs that join both ends.</summary>
    public static void Circular_ComputeDistances(
        Vector2 pD, Vector2 t1n, Vector2 t2n, float r, bool reverse, out float dst1, out float dst2)
    {
        if (r == 0)
        {
            dst1 = pD.Length();
            dst2 = 0;
            return;
        }

        var between = ((pD - (t1n + t2n) * r) / (2 * Math.Abs(r))).Unit();
        dst1 = Math.Abs(FirstArcAngle(t1n, between, reverse) * r);

        var angle = GetAngleBetween(between, t2n, reverse);
        if (between.Cross(t2n) > 1e-11f)
            angle = FullTurn - angle;
        dst2 = Math.Abs(angle * r);
    }

    /// <summary>The length of a single arc that leads from the start to p.</summary>
    public static float Circular_ComputeDistance(Vector2 p, Vector2 t1n, float r, bool reverse) =>
        r == 0 ? p.Length() : Math.Abs(FirstArcAngle(t1n, (p - t1n * r) / Math.Abs(r), reverse) * r);

    public static bool Circular_EstimateReversal(Vector2 position, Vector2 normal) => Vector2.Dot(position, normal) > 0;

    /// <summary>The way from the start of a circular path to the point after some distance on it.</summary>
    /// <param name="radius">Above zero for a path that turns right, below zero for left.</param>
    public static Vector3 GetRounded(Vector3 direction, float prog, float radius)
    {
        float size = Math.Abs(radius), side = radius >= 0 ? 1 : -1;
        var (sin, cos) = MathF.SinCos(prog / size * 0.5f);
        // In this form, the result stays precise on wide circles.
        var sideways = side * 2 * sin * sin;
        sin *= 2 * cos;
        return new Vector3(
            size * (sin * direction.X + sideways * direction.Z), 0, size * (sin * direction.Z - sideways * direction.X));
    }

    /// <summary>The direction of a circular path after some distance on it.</summary>
    public static Vector3 GetRoundedF(Vector3 direction, float prog, float radius)
    {
        float side = radius >= 0 ? 1 : -1;
        var (sin, cos) = MathF.SinCos(prog / Math.Abs(radius));
        return new Vector3(
            cos * direction.X + side * sin * direction.Z, 0, cos * direction.Z - side * sin * direction.X);
    }

    private static float FirstArcAngle(Vector2 t1n, Vector2 between, bool reverse)
    {
        var angle = GetAngleBetween(t1n, between, reverse);
        return t1n.Cross(between) < -1e-11f ? FullTurn - angle : angle;
    }

    private static float GetAngleBetween(Vector2 a, Vector2 b, bool reverse)
    {
        var angle = MathF.Acos(Math.Clamp(Vector2.Dot(a, b), -1, 1));
        return reverse ? MathF.PI - angle : angle;
    }
}
