using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>The axes of an edit on the ground, which turn places of the land into places of the edit and back.</summary>
public readonly struct GroundAxes(Vector3 origin, Vector3 right, Vector3 forward)
{
    public float Height => origin.Y;

    public Vector2 ToLocal(Vector2 land)
    {
        var away = land - origin.XZ();
        return new Vector2(Vector2.Dot(away, right.XZ()), Vector2.Dot(away, forward.XZ()));
    }

    /// <summary>The place in the edit of a cell, both in cells, without the scale of the edit.</summary>
    /// <param name="cellSize">The distance between two cells, in world units.</param>
    public Vector2 ToUnscaledLocal(Vector2 cell, float cellSize)
    {
        var away = cell - origin.XZ() / cellSize;
        return new Vector2(Vector2.Dot(away, right.XZ() / right.XZ().LengthSquared()), Vector2.Dot(away, forward.XZ() / forward.XZ().LengthSquared()));
    }

    public Vector2 ToLand(Vector2 local) => origin.XZ() + local.X * right.XZ() + local.Y * forward.XZ();

    /// <summary>The height, in world units, of the edit's plane at a place of the edit.</summary>
    public float GetPlaneHeight(Vector2 local) => origin.Y + local.X * right.Y + local.Y * forward.Y;
}
