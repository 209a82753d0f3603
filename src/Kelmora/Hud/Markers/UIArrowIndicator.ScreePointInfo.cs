using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Hud;

public sealed partial class UIArrowIndicator
{
    /// <summary>Null when the point does not meet the area's plane.</summary>
    public static ScreePointInfo? GetScreenInfo(Canvas canvas, RectTransform area, Rect rect, Vector2 screen) =>
        canvas.ScreenPointToLocalPointInRectangle(area, screen, out var local) ? GetScreenInfo(rect.Unlerp(local)) : null;

    /// <summary>Or where a press reaches the land all the same: a bar may come only later.</summary>
    public static bool IsWithin(Canvas canvas, RectTransform area, Vector2 screen) =>
        GetScreenInfo(canvas, area, area.Rect, screen) is { MaxComponent: <= 0.5f } || InterfaceRay.FindFirst(screen).Graphic is UXInteractionSurface;

    public static ScreePointInfo GetScreenInfo(Vector2 positionN) => new(positionN);

    /// <summary>How a point lies to the edge of an area.</summary>
    /// <param name="PositionN">0 to 1 within the area.</param>
    public readonly record struct ScreePointInfo(Vector2 PositionN)
    {
        private static readonly Vector2 Middle = new(0.5f);

        /// <summary>0 in the middle, half at the edge.</summary>
        public float MaxComponent => MathF.Max(MathF.Abs(PositionN.X - 0.5f), MathF.Abs(PositionN.Y - 0.5f));

        /// <summary>From 0 to 1 within the gutter, above that outside.</summary>
        public float Activation => (MaxComponent - (0.5f - Gutter)) / Gutter;

        /// <summary>Where the way from the middle to the point crosses a frame within the edge.</summary>
        public Vector2 ClampWithGutter(float gutter) => Middle + (PositionN - Middle) / MaxComponent * (0.5f - gutter);
    }
}
