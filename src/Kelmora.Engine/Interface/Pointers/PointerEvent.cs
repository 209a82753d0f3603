using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>
/// The state of one finger or mouse button for the interface. The same object is used for as long as the pointer
/// exists.
/// </summary>
public sealed class PointerEvent
{
    internal readonly List<SceneObject> Entered = [];

    internal PointerEvent(int pointerId, MouseButton button)
    {
        PointerId = pointerId;
        Button = button;
    }

    /// <summary>The number of a finger, from 0 on; -1, -2 and -3 for the left, right and middle mouse button.</summary>
    public int PointerId { get; }

    public MouseButton Button { get; }

    public bool IsMouse => PointerId < 0;

    /// <summary>
    /// True for fingers and for the left and right mouse button. The middle one is easily pressed by accident when the
    /// wheel is turned, so it doesn't operate controls.
    /// </summary>
    public bool OperatesControls => Button != MouseButton.Middle;

    /// <summary>The position on the screen, in pixels from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last frame, in pixels.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The position where the pointer was last pressed.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>The turn of the mouse wheel in notches, for scrolling.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>
    /// The position from which a drag that begins now is measured. Movement up to the drag threshold doesn't count, but
    /// all movement beyond it does.
    /// </summary>
    public Vector2 DragStart => FirstDragStart ?? Position - Delta;

    /// <summary>The graphic under the pointer now.</summary>
    public InterfaceHit Hit { get; internal set; }

    /// <summary>The graphic that was under the pointer when it was pressed.</summary>
    public InterfaceHit PressHit { get; internal set; }

    public bool IsPressed { get; internal set; }
    public bool IsDragging { get; internal set; }

    /// <summary>
    /// The object that is told of the press and of its end. A handler of the press can set another one.
    /// </summary>
    public SceneObject? PressTarget { get; set; }

    /// <summary>
    /// The object that gets the click, if the pointer is released over what it pressed. A handler of the press can set
    /// another one.
    /// </summary>
    public SceneObject? ClickTarget { get; set; }

    /// <summary>
    /// The object that is dragged, chosen at the press. Any handler can set another one; see <see cref="HandDragTo"/>.
    /// </summary>
    public SceneObject? DragTarget { get; set; }

    /// <summary>A handler of the press can set this to false, so that the smallest movement begins a drag.</summary>
    public bool UsesDragThreshold { get; set; }

    /// <summary>The selected object of the interface, or null.</summary>
    public SceneObject? Selected => PointerSystem.Current?.Selected;

    internal SceneObject? PressedClickHandler;
    internal Vector2? FirstDragStart;
    internal double PressTime;

    /// <summary>True when the window had the focus at the time of the press.</summary>
    internal bool HadFocus;

    /// <summary>
    /// Hands a running drag over to another object, which is at once told of its beginning and of the present movement.
    /// The object that had the drag before has to end its own part itself.
    /// </summary>
    public void HandDragTo(SceneObject target)
    {
        DragTarget = target;
        PointerSystem.Send<IBeginDragHandler>(target, this, static (handler, e) => handler.OnBeginDrag(e));
        if (ReferenceEquals(DragTarget, target))
            PointerSystem.Send<IDragHandler>(target, this, static (handler, e) => handler.OnDrag(e));
    }
}
