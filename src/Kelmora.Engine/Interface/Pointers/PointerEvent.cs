using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>What one finger or mouse button does to the interface. The same record serves a pointer for life.</summary>
public sealed class PointerEvent
{
    internal readonly List<SceneObject> Entered = [];

    internal PointerEvent(int pointerId, MouseButton button)
    {
        PointerId = pointerId;
        Button = button;
    }

    /// <summary>A finger's number from 0 on; -1, -2 and -3 for the left, right and middle mouse button.</summary>
    public int PointerId { get; }

    public MouseButton Button { get; }

    public bool IsMouse => PointerId < 0;

    /// <summary>Fingers do, and the left and right button alike. The wheel is pressed by accident when it is turned.</summary>
    public bool OperatesControls => Button != MouseButton.Middle;

    /// <summary>In pixels from the lower left corner of the screen.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The motion since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Where it was pressed last.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Notches of the wheel, for scrolling.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>
    /// From where a drag that begins now is measured: the way to the threshold does not count, all beyond it does,
    /// however fast the pointer was.
    /// </summary>
    public Vector2 DragStart => FirstDragStart ?? Position - Delta;

    /// <summary>What lies under the pointer now.</summary>
    public InterfaceHit Hit { get; internal set; }

    /// <summary>What lay under it when it was pressed.</summary>
    public InterfaceHit PressHit { get; internal set; }

    public bool IsPressed { get; internal set; }
    public bool IsDragging { get; internal set; }

    /// <summary>Got the press and gets its end. A handler of the press may name another.</summary>
    public SceneObject? PressTarget { get; set; }

    /// <summary>Gets the click when the pointer is lifted over what it pressed. A handler of the press may name another.</summary>
    public SceneObject? ClickTarget { get; set; }

    /// <summary>Gets the drag, chosen at the press. Any handler may name another; see <see cref="HandDragTo"/>.</summary>
    public SceneObject? DragTarget { get; set; }

    /// <summary>A handler of the press may switch it off: then the first motion is a drag.</summary>
    public bool UsesDragThreshold { get; set; }

    /// <summary>The interface's selected object.</summary>
    public SceneObject? Selected => PointerSystem.Current?.Selected;

    internal SceneObject? PressedClickHandler;
    internal Vector2? FirstDragStart;
    internal double PressTime;

    /// <summary>The window had the focus when it was pressed.</summary>
    internal bool HadFocus;

    /// <summary>Gives a running drag to another, who gets its beginning and this motion at once. The giver ends his own part himself.</summary>
    public void HandDragTo(SceneObject target)
    {
        DragTarget = target;
        PointerSystem.Send<IBeginDragHandler>(target, this, static (handler, e) => handler.OnBeginDrag(e));
        if (ReferenceEquals(DragTarget, target))
            PointerSystem.Send<IDragHandler>(target, this, static (handler, e) => handler.OnDrag(e));
    }
}
