using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Converts between points of the screen, in pixels, and points of a rectangle.</summary>
public static class CanvasExt
{
    /// <summary>Converts a point of the screen; returns false when it is not on the rectangle's plane.</summary>
    public static bool ScreenPointToLocalPointInRectangle(this Canvas canvas, RectTransform rect, Vector2 screen, out Vector2 local) =>
        canvas.ScreenToLocal(rect, screen, out local);

    public static bool LocalPointInRectangleToScreenPoint(this Canvas canvas, RectTransform rect, Vector2 local, out Vector2 screen)
    {
        screen = canvas.LocalToScreen(rect, local);
        return true;
    }
}
