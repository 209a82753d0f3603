/*
 * Writes the pointer events that reach its object into a static list, which tests compare as one
 * string. As all recorders share the list, the order of events across objects can be checked too.
 * Down, Began and Dragged run after their event is noted, so whatever they set off comes later in
 * the list.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

/// <summary>Notes the pointer events of its object, in one list for the whole page.</summary>
public sealed class PointerRecorder : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler,
    IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>
    /// Outlives a single test, so it has to be emptied with Take before a new one starts.
    /// </summary>
    public static readonly List<string> Events = [];

    public Action<PointerEvent>? Down;
    public Action<PointerEvent>? Began;
    public Action<PointerEvent>? Dragged;

    /// <summary>Whether hovering is noted as well.</summary>
    public bool TellsHover;

    public void OnPointerDown(PointerEvent pointer)
    {
        Events.Add($"{Name} down");
        Down?.Invoke(pointer);
    }

    public void OnPointerUp(PointerEvent pointer) => Events.Add($"{Name} up");
    public void OnPointerClick(PointerEvent pointer) => Events.Add($"{Name} click");
    public void OnEndDrag(PointerEvent pointer) => Events.Add($"{Name} end");

    public void OnBeginDrag(PointerEvent pointer)
    {
        Events.Add($"{Name} begin");
        Began?.Invoke(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        // Notes the horizontal part of the latest move, not the way since the press.
        Events.Add($"{Name} drag {pointer.Delta.X}");
        Dragged?.Invoke(pointer);
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (TellsHover)
            Events.Add($"{Name} enter");
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        if (TellsHover)
            Events.Add($"{Name} exit");
    }

    /// <summary>
    /// Empties the list as well, so the next call returns what has happened since this one.
    /// </summary>
    public static string Take()
    {
        var all = string.Join(", ", Events);
        Events.Clear();
        return all;
    }
}
