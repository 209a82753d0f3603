namespace Kelmora.Foundation;

/// <summary>
/// Converts between positions in the world and on the ground plane (x, z), and shortens other code with vectors.
/// </summary>
public static class VectorExt
{
    public static Vector3 AppendY(this Vector2 vec, float y) => new(vec.X, y, vec.Y);

    /// <summary>The world position above this ground position (x, z), at the given height.</summary>
    public static Vector3 Y(this Vector2 vec, float y) => vec.AppendY(y);

    public static Vector3 AppendZ(this Vector2 vec, float z) => new(vec, z);
    public static Vector3 Z(this Vector2 vec, float z) => vec.AppendZ(z);
    public static Vector4 ZW(this Vector2 vec, Vector2 zw) => new(vec, zw.X, zw.Y);

    /// <summary>Returns the vector with another x.</summary>
    public static Vector2 OX(this Vector2 vec, float x) => new(x, vec.Y);
    public static Vector2 OY(this Vector2 vec, float y) => new(vec.X, y);
    public static Vector3 OY(this Vector3 vec, float y) => new(vec.X, y, vec.Z);

    public static Vector2 XY(this Vector3 vec) => new(vec.X, vec.Y);
    public static Vector2 XY(this Vector4 vec) => new(vec.X, vec.Y);
    public static Vector2 ZW(this Vector4 vec) => new(vec.Z, vec.W);

    /// <summary>The position on the ground plane (x, z).</summary>
    public static Vector2 XZ(this Vector3 vec) => new(vec.X, vec.Z);

    /// <summary>Rounds each component. Halves are rounded to the even neighbour.</summary>
    public static Int3 RoundToInt(this Vector3 vec) =>
        new((int)MathF.Round(vec.X), (int)MathF.Round(vec.Y), (int)MathF.Round(vec.Z));

    public static float Cross(this Vector2 v1, Vector2 v2) => v1.X * v2.Y - v1.Y * v2.X;

    /// <summary>The vector turned by 90 degrees, counter-clockwise.</summary>
    public static Vector2 Normal(this Vector2 v) => new(-v.Y, v.X);

    public static Rect ToRectMinMax(this Vector2 min, Vector2 max) => Rect.FromMinMax(min, max);
}
