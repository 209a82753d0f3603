using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Hud;

public sealed partial class UIArrowIndicator
{
    /// <summary>Where a point of the screen lies in an area; null when the point doesn't meet the plane of the area.</summary>
    public static ScreePointInfo? GetScreenInfo(Canvas canvas, RectTransform area, Rect rect, Vector2 screen) =>
        canvas.ScreenPointToLocalPointInRectangle(area, screen, out var local) ? GetScreenInfo(rect.Unlerp(local)) : null;

    /// <summary>Whether a point lies in an area, or at a place where a click reaches the land.</summary>
    public static bool IsWithin(Canvas canvas, RectTransform area, Vector2 screen) =>
        GetScreenInfo(canvas, area, area.Rect, screen) is { MaxComponent: <= 0.5f } || InterfaceRay.FindFirst(screen).Graphic is UXInteractionSurface;

    public static ScreePointInfo GetScreenInfo(Vector2 positionN) => new(positionN);

    /// <summary>The position of a point relative to the edge of an area.</summary>
    /// <param name="PositionN">The point in the area, from 0 to 1.</param>
    public readonly record struct ScreePointInfo(Vector2 PositionN)
    {
        private static readonly Vector2 Middle = new(0.5f);

        /// <summary>The distance from the middle: 0 in the middle, 0.5 at the edge.</summary>
        public float MaxComponent => MathF.Max(MathF.Abs(PositionN.X - 0.5f), MathF.Abs(PositionN.Y - 0.5f));

        /// <summary>How near the point is to the edge: 0 to 1 within the gutter, above 1 outside the area.</summary>
        public float Activation => (MaxComponent - (0.5f - Gutter)) / Gutter;

        /// <summary>The point where the line from the middle crosses a frame that lies a gutter inside the edge.</summary>
        public Vector2 ClampWithGutter(float gutter) => Middle + (PositionN - Middle) / MaxComponent * (0.5f - gutter);
    }
}
