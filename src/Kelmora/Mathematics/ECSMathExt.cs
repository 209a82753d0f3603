namespace Kelmora.Mathematics;

/// <summary>Converts between vectors of the ground plane and of space.</summary>
public static class ECSMathExt
{
    public static Vector2 ToVector2F(this Int2 v) => v;

    /// <summary>The point at a height above a place on the ground plane.</summary>
    public static Vector3 AppendY(Vector2 v, float y) => new(v.X, y, v.Y);

    public static Vector3 AppendZ(Vector2 v, float z) => new(v, z);
}
