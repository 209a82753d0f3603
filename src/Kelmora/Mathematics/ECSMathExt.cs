namespace Kelmora.Mathematics;

/// <summary>Steps between the ground plane and space.</summary>
public static class ECSMathExt
{
    public static Vector2 ToVector2F(this Int2 v) => v;

    /// <summary>A place on the ground plane raised to a height.</summary>
    public static Vector3 AppendY(Vector2 v, float y) => new(v.X, y, v.Y);

    public static Vector3 AppendZ(Vector2 v, float z) => new(v, z);
}
