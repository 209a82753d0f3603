using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Input;

/// <summary>
/// Lies under the whole interface, and takes every touch and click that no control has taken. They are meant for the
/// world.
/// </summary>
[FrameOrder(FrameOrders.Touches)]
public sealed class UXInteractionSurface : UIHitSurface,
    IPointerDownHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler
{
    private readonly List<Pointer> _pointers = [];

    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>The listener that is told of all pointers, including those that are already there.</summary>
    public IPointerEvents? EventDispatcher
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            foreach (var pointer in _pointers)
            {
                field?.RegisterPointer(pointer, false);
                value?.RegisterPointer(pointer, true);
            }
            field = value;
        }
    }

    /// <summary>The index of a finger's pointer, or of the mouse by any of its ids; -1 when there is none.</summary>
    public int GetPointerIndex(int deviceId)
    {
        for (var i = 0; i < _pointers.Count; i++)
            if (_pointers[i].DeviceId == deviceId || _pointers[i].IsMouse && Pointer.IsMouseId(deviceId))
                return i;
        return -1;
    }

    public override bool TakesLatePress(Vector2 screen) => EventDispatcher is UXPlayDispatcher hands && hands.IsEnemyBehindBox(screen);

    void IPointerDownHandler.OnPointerDown(PointerEvent e)
    {
        _pointers[RequirePointer(e)].Press((int)e.Button, e.Position);
        e.UsesDragThreshold = false;
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (GetPointerIndex(e.PointerId) is >= 0 and var index)
            _pointers[index].SetPosition(e.Position);
    }

    /// <summary>Releases the buttons of the mouse. <see cref="OnFrame"/> notices when a finger has left.</summary>
    void IPointerUpHandler.OnPointerUp(PointerEvent e)
    {
        if (!e.IsMouse || GetPointerIndex(e.PointerId) is not (>= 0 and var index))
            return;
        _pointers[index].SetPosition(e.Position);
        _pointers[index].SetState((int)e.Button, PointerStates.Released);
    }

    /// <summary>
    /// Adds the mouse when it first hovers here, so that things can follow it before a button is pressed.
    /// </summary>
    void IPointerEnterHandler.OnPointerEnter(PointerEvent e)
    {
        if (e.IsMouse)
            _pointers[RequirePointer(e)].IsOverWorld = true;
    }

    void IPointerExitHandler.OnPointerExit(PointerEvent e)
    {
        if (e.IsMouse && GetPointerIndex(e.PointerId) is >= 0 and var index)
            _pointers[index].IsOverWorld = false;
    }

    // OnDrag and OnPointerUp follow the pointer, so there is nothing to do at the beginning and the end of a drag.
    void IBeginDragHandler.OnBeginDrag(PointerEvent e) { }
    void IEndDragHandler.OnEndDrag(PointerEvent e) { }

    protected override void OnFrame()
    {
        for (var i = 0; i < _pointers.Count; i++)
        {
            var pointer = _pointers[i];
            if (!pointer.SupportsHover && pointer.State == PointerStates.Released && pointer.ButtonMaskCurrent == 0)
            {
                _pointers.RemoveAt(i--);
                EventDispatcher?.RegisterPointer(pointer, false);
                continue;
            }
            pointer.BeginFrame();
            if (pointer.IsMouse)
                pointer.SetPosition(InputState.MousePosition);
            else if (pointer.State == PointerStates.Down && GetDeviceIsCancelled(pointer.DeviceId))
                pointer.SetState(0, PointerStates.Released);
        }
    }

    /// <summary>Releases all buttons, because their real release isn't noticed while this is switched off.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var pointer in _pointers)
            for (var button = 0; pointer.ButtonMaskCurrent != 0; button++)
                if (pointer.IsDown(button))
                    pointer.SetState(button, PointerStates.Released);
    }

    /// <summary>Whether a finger has left the screen, or its touch was cancelled.</summary>
    private static bool GetDeviceIsCancelled(int deviceId) =>
        deviceId >= 0 && (!InputState.TryGetTouch(deviceId, out var touch) || touch.Phase == TouchPhase.Cancelled);

    private int RequirePointer(PointerEvent e)
    {
        if (GetPointerIndex(e.PointerId) is >= 0 and var known)
            return known;
        var pointer = new Pointer(e.PointerId, e.Position);
        _pointers.Add(pointer);
        EventDispatcher?.RegisterPointer(pointer, true);
        return _pointers.Count - 1;
    }
}
