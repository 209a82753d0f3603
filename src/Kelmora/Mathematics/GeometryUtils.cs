namespace Kelmora.Mathematics;

public static class GeometryUtils
{
    /// <summary>The points where two lines in space come closest; false when they are parallel.</summary>
    public static bool SegmentSegmentCPA(out Vector3 c0, out Vector3 c1, Vector3 p0, Vector3 p1, Vector3 q0, Vector3 q1)
    {
        Vector3 u = p1 - p0, v = q1 - q0, w = p0 - q0;
        float a = Vector3.Dot(u, u), b = Vector3.Dot(u, v), c = Vector3.Dot(v, v), d = Vector3.Dot(u, w), e = Vector3.Dot(v, w);
        var determinant = a * c - b * b;
        var s = determinant != 0 ? (b * e - c * d) / determinant : 0;
        var t = determinant != 0 ? (a * e - b * d) / determinant : d / b;
        c0 = p0 + u * s;
        c1 = q0 + v * t;
        return determinant != 0;
    }
}
