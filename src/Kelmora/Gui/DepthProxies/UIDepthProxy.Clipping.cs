using Kelmora.Engine.Devices;

namespace Kelmora.Gui;

partial class UIDepthProxy
{
    // Each edge can move inwards once, and one edge that moves can make room for the next.
    private const int MaxPasses = 4;

    /// <summary>All parts of the interface that may hide the world. Each adds itself while it is live.</summary>
    public static List<IUIDepthProxy> DepthProxies => AllProxies.Value;

    private static readonly RunValue<List<IUIDepthProxy>> AllProxies = new(static () => []);

    /// <inheritdoc cref="GetClippedRectangle(Rect)"/>
    public static Rect GetClippedRectangle() => GetClippedRectangle(InputState.Screen);

    /// <summary>
    /// The part of a screen rectangle that stays visible: each edge that is covered from end to end moves inwards.
    /// Empty when all of it is hidden.
    /// </summary>
    public static Rect GetClippedRectangle(Rect rect)
    {
        for (var pass = 0; pass < MaxPasses && DepthProxies.Count > 0; pass++)
        {
            var top = new Line(Vector2.UnitX, -Vector2.UnitY, rect);
            var bottom = new Line(Vector2.UnitX, Vector2.UnitY, rect);
            var left = new Line(Vector2.UnitY, Vector2.UnitX, rect);
            var right = new Line(Vector2.UnitY, -Vector2.UnitX, rect);
            foreach (var proxy in DepthProxies)
            {
                var cover = proxy.RequireScreenRect();
                if (!(cover.Width > 0 && cover.Height > 0))
                    continue;
                top.Append(cover);
                bottom.Append(cover);
                left.Append(cover);
                right.Append(cover);
            }

            var next = Rect.FromMinMax(left.Edge, bottom.Edge, -right.Edge, -top.Edge);
            if (!(next.Width > 0 && next.Height > 0))
                return new(next.X, next.Y, 0, 0);
            if (next == rect)
                break;
            rect = next;
        }
        return rect;
    }
}
