using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// A list in a frame that can be dragged. When the list is at its end, the drag is passed to the frame.
/// </summary>
public sealed class ScrollRectQ : ScrollView
{
    // A drag that began further from the end than this, in units, only scrolls the list.
    private const float NearEnd = 100;

    // A drag that began further from the end than this must not close the frame by its speed.
    private const float SwingFrom = 40;
    private const float Grace = 0.06f;
    private const float Tolerance = 0.001f;

    private float _beginTopOffset;
    private float _beginBotOffset;

    public override void OnBeginDrag(PointerEvent pointer)
    {
        var hidden = MathF.Max(ContentBounds.Height - ViewBounds.Height, 0);
        _beginTopOffset = VerticalPosition * hidden;
        _beginBotOffset = hidden - _beginTopOffset;
        base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        var isDown = pointer.Delta.Y <= 0;
        if (InputState.Touches.Length > 1)
        {
            HandToFrame(pointer, isDown ? 1 : -1, 0);
            return;
        }
        base.OnDrag(pointer);
        var distance = isDown ? _beginBotOffset : _beginTopOffset;
        if (distance > NearEnd)
            return;
        if (isDown ? ViewBounds.YMax > ContentBounds.YMax + Tolerance : ViewBounds.YMin < ContentBounds.YMin - Tolerance)
            HandToFrame(pointer, isDown ? 1 : -1, distance);
    }

    private void HandToFrame(PointerEvent pointer, int direction, float distance)
    {
        if (GetAbove<GUITabManagerDraggable>() is not { } frame || !frame.GetIsDraggable(direction))
            return;
        OnEndDrag(pointer);
        VerticalPosition = Scalar.Clamp01(VerticalPosition);
        StopMovement();
        pointer.HandDragTo(frame.SceneObject);
        if (distance > SwingFrom)
            frame.DelayDragAllow(Grace);
    }
}
