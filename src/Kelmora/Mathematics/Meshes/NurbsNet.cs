using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>A rectangular net of control points with a smooth surface through them.</summary>
public class NurbsNet : Component
{
    /// <summary>A control point.</summary>
    public record struct Vertex(Vector3 Position);

    /// <summary>The number of points in a row, and the number of rows.</summary>
    public Int2 Size = new(2, 2);

    /// <summary>The control points, row by row.</summary>
    public Vertex[] vertices = [new(default), new(Vector3.UnitX), new(Vector3.UnitZ), new(new Vector3(1, 0, 1))];

    public int GetVertexI(Int2 pnt) => Size.X * pnt.Y + pnt.X;

    /// <summary>
    /// The slope along the rows at a point, from its neighbours on both sides; at an edge, from one side.
    /// </summary>
    public Vector3 GetDerivativeX(Int2 pnt)
    {
        var y = Math.Clamp(pnt.Y, 0, Size.Y - 1);
        int x0 = Math.Clamp(pnt.X - 1, 0, Size.X - 1), x1 = Math.Clamp(pnt.X + 1, 0, Size.X - 1);
        return (At(x1, y) - At(x0, y)) / (x1 - x0);
    }

    public Vector3 GetDerivativeY(Int2 pnt)
    {
        var x = Math.Clamp(pnt.X, 0, Size.X - 1);
        int y0 = Math.Clamp(pnt.Y - 1, 0, Size.Y - 1), y1 = Math.Clamp(pnt.Y + 1, 0, Size.Y - 1);
        return (At(x, y1) - At(x, y0)) / (y1 - y0);
    }

    /// <summary>
    /// The point of the surface at net coordinates. Outside the net, the surface of its border cells goes on.
    /// </summary>
    public Vector3 TransformPoint(Vector2 interp)
    {
        var cx = Math.Clamp((int)MathF.Floor(interp.X), 0, Size.X - 2);
        var cy = Math.Clamp((int)MathF.Floor(interp.Y), 0, Size.Y - 2);
        float fx = interp.X - cx, fy = interp.Y - cy;
        float sx = fx * fx * (3 - 2 * fx), sy = fy * fy * (3 - 2 * fy);
        Int2 p00 = new(cx, cy), p10 = new(cx + 1, cy), p01 = new(cx, cy + 1), p11 = new(cx + 1, cy + 1);

        var surface = Vector3.Lerp(
            Vector3.Lerp(At(p00.X, p00.Y), At(p10.X, p10.Y), sx), Vector3.Lerp(At(p01.X, p01.Y), At(p11.X, p11.Y), sx), sy);
        var bendX = Vector3.Lerp(
            Vector3.Lerp(GetDerivativeX(p00) / 2, -GetDerivativeX(p10) / 2, sx),
            Vector3.Lerp(GetDerivativeX(p01) / 2, -GetDerivativeX(p11) / 2, sx), sy);
        var bendY = Vector3.Lerp(
            Vector3.Lerp(GetDerivativeY(p00), -GetDerivativeY(p01), sy),
            Vector3.Lerp(GetDerivativeY(p10), -GetDerivativeY(p11), sy), sx);
        return surface + bendX * (fx * (1 - fx)) + bendY * (fy * (1 - fy));
    }

    /// <summary>The net coordinates of a ground position; zero when the position is outside the net.</summary>
    public Vector2 GetInterpolation(Vector2 pos)
    {
        for (var y = 0; y < Size.Y - 1; y++)
        {
            for (var x = 0; x < Size.X - 1; x++)
            {
                var within = GetInterpolation(new Int2(x, y), pos);
                if (within.X is >= 0 and <= 1 && within.Y is >= 0 and <= 1)
                    return new Vector2(x, y) + within;
            }
        }

        return default;
    }

    /// <summary>The coordinates within a cell, each 0 to 1 inside it.</summary>
    public Vector2 GetInterpolation(Int2 pnt, Vector2 pos)
    {
        var corner = Ground(pnt.X, pnt.Y);
        Vector2 alongX = Ground(pnt.X + 1, pnt.Y) - corner, alongY = Ground(pnt.X, pnt.Y + 1) - corner;
        var skew = Ground(pnt.X + 1, pnt.Y + 1) - corner - alongX - alongY;
        var to = pos - corner;

        // to = u alongX + v alongY + u v skew, which leaves a v^2 + b v + c = 0.
        float a = skew.Cross(alongY), b = alongX.Cross(alongY) + to.Cross(skew), c = to.Cross(alongX);
        if (Math.Abs(a) < 1e-6f)
            return Solve(-c / b);
        var root = MathF.Sqrt(b * b - 4 * a * c);
        var first = Solve((-b + root) / (2 * a));
        return first.Y is >= 0 and <= 1 && first.X is >= 0 and <= 1 ? first : Solve((-b - root) / (2 * a));

        Vector2 Solve(float v)
        {
            Vector2 row = alongX + skew * v, rest = to - alongY * v;
            return new Vector2(Vector2.Dot(rest, row) / row.LengthSquared(), v);
        }
    }

    /// <summary>
    /// Where a ground position lies along the line between two points: 0 at the first, 1 at the second.
    /// </summary>
    public static float GetInterpolation(Vertex p0, Vertex p1, Vector2 pos)
    {
        Vector2 from = p0.Position.XZ(), along = p1.Position.XZ() - from;
        return Vector2.Dot(pos - from, along) / along.LengthSquared();
    }

    private Vector3 At(int x, int y) => vertices[GetVertexI(new Int2(x, y))].Position;

    private Vector2 Ground(int x, int y) => At(x, y).XZ();
}
