using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Input;

// Keeps the land in view: the middles of the view's edges stay over the land, or near it. The far corners may reach
// into the mist beyond, or a hero who walks along the border would be out of the picture.
public partial class CameraGame
{
    // How far away the land still counts in a flat view, as a multiple of the camera's height.
    private const float FarthestSeen = 2.2f;

    // How far the view may reach beyond the border, so that a hero who stands there isn't at the rim of the picture.
    private const float Beyond = 9;

    /// <summary>How far north the view can go. Beyond lies the open sea, where there is nothing to see.</summary>
    public float FarthestNorth = float.MaxValue;

    private static readonly Vector2[] Edges = [new(0, 0.5f), new(1, 0.5f), new(0.5f, 0), new(0.5f, 1)];

    private void StayOverLand()
    {
        if (Play?.World?.TerrainSystem is not { IsLoaded: true } land || Camera.ViewportRay(Middle).Direction.Y >= 0
            || Camera.Transform.Position.Y <= 0)
            return;
        var eye = Camera.Transform.Position;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var edge in Edges)
        {
            // The ray starts at the camera, because the near plane is far away while no land is in view.
            var direction = Camera.ViewportRay(edge).Direction;
            var reach = direction.Y < 0 ? eye.Y / -direction.Y : float.MaxValue;
            var place = (eye + direction * MathF.Min(reach, eye.Y * FarthestSeen)).XZ();
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        }
        var size = Vector2.Min(land.WorldSize.ToFloatVector2(), new(float.MaxValue, FarthestNorth));
        Camera.Transform.Position += new Vector3(GetWayBack(min.X, max.X, size.X), 0, GetWayBack(min.Y, max.Y, size.Y));
    }

    /// <summary>
    /// How far a view has to move to come back over the land. A view wider than the land and its border is centred on
    /// it.
    /// </summary>
    private static float GetWayBack(float min, float max, float size) =>
        max - min >= size + 2 * Beyond ? (size - min - max) / 2 : min < -Beyond ? -Beyond - min : max > size + Beyond ? size + Beyond - max : 0;
}
