using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Input;

// The player cannot lose the land: the middle of the view stays over it.
public partial class CameraGame
{
    // Toward the border the land fades into mist. From higher up more is seen of it, so the view turns back earlier.
    private const float Border = 12;
    private const float BorderPerHeight = 0.45f;

    private void StayOverLand()
    {
        var sight = Camera.ViewportRay(Middle);
        if (Play?.World?.TerrainSystem is not { IsLoaded: true } land || sight.Direction.Y >= 0)
            return;
        var half = land.WorldSize.ToFloatVector2() / 2;
        var away = sight.ProjectTo(Vector3.UnitY, 0).XZ() - half;
        var room = Vector2.Max(half - new Vector2(Border + MathF.Abs(Camera.Transform.Position.Y) * BorderPerHeight), Vector2.Zero);
        var back = Vector2.Clamp(away, -room, room) - away;
        if (back != default)
            Camera.Transform.Position += new Vector3(back.X, 0, back.Y);
    }
}
