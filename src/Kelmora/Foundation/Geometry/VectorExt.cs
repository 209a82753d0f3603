namespace Kelmora.Foundation;

/// <summary>Between the world and its ground plane (x, z), and other short ways around vectors.</summary>
public static class VectorExt
{
    public static Vector3 AppendY(this Vector2 vec, float y) => new(vec.X, y, vec.Y);

    /// <summary>The ground position lifted to a height.</summary>
    public static Vector3 Y(this Vector2 vec, float y) => vec.AppendY(y);

    public static Vector3 AppendZ(this Vector2 vec, float z) => new(vec, z);
    public static Vector3 Z(this Vector2 vec, float z) => vec.AppendZ(z);
    public static Vector4 ZW(this Vector2 vec, Vector2 zw) => new(vec, zw.X, zw.Y);

    /// <summary>With another x.</summary>
    public static Vector2 OX(this Vector2 vec, float x) => new(x, vec.Y);
    public static Vector2 OY(this Vector2 vec, float y) => new(vec.X, y);
    public static Vector3 OY(this Vector3 vec, float y) => new(vec.X, y, vec.Z);

    public static Vector2 XY(this Vector3 vec) => new(vec.X, vec.Y);
    public static Vector2 XY(this Vector4 vec) => new(vec.X, vec.Y);
    public static Vector2 ZW(this Vector4 vec) => new(vec.Z, vec.W);

    /// <summary>The ground position.</summary>
    public static Vector2 XZ(this Vector3 vec) => new(vec.X, vec.Z);

    /// <summary>Halves go to the even neighbour.</summary>
    public static Int3 RoundToInt(this Vector3 vec) =>
        new((int)MathF.Round(vec.X), (int)MathF.Round(vec.Y), (int)MathF.Round(vec.Z));

    public static float Cross(this Vector2 v1, Vector2 v2) => v1.X * v2.Y - v1.Y * v2.X;

    /// <summary>A quarter turn counter-clockwise.</summary>
    public static Vector2 Normal(this Vector2 v) => new(-v.Y, v.X);

    public static Rect ToRectMinMax(this Vector2 min, Vector2 max) => Rect.FromMinMax(min, max);
}
