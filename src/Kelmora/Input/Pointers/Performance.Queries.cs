using Kelmora.Engine.Devices;

namespace Kelmora.Input;

// Values of all pointers together. Each method uses only the pointers that its mask selects.
public sealed partial class Performance
{
    private const float ShortestArm = 1e-5f;

    public int DownCount => GetCount(StateMask.AnyButtonDown);
    public Vector2 PositionCurrent => GetPositionCurrent(StateMask.AnyButton);
    public Vector2 PositionPrevious => GetPositionPrevious(StateMask.AnyButton);
    public Vector2 PositionDown => GetPositionDown(StateMask.AnyButton);
    public float DistanceCurrent => GetDistanceCurrent(StateMask.AnyButton);
    public float DistancePrevious => GetDistancePrevious(StateMask.AnyButton);
    public float AverageRoll => GetAverageRoll(StateMask.AnyButton);

    /// <summary>
    /// How far the pointers have moved, in pixels of an ordinary screen. A dense screen has more pixels for the same
    /// distance.
    /// </summary>
    public float AverageDrag => GetAverageDrag(StateMask.AnyButton) * InputDevice.FallbackDotsPerInch / InputState.DotsPerInch;

    public bool IsMouse
    {
        get
        {
            foreach (var pointer in _pointers)
                if (pointer.IsMouse)
                    return true;
            return false;
        }
    }

    /// <summary>True when none of the pointers is over the interface.</summary>
    public bool IsOverWorld
    {
        get
        {
            foreach (var pointer in _pointers)
                if (!pointer.IsOverWorld)
                    return false;
            return true;
        }
    }

    /// <summary>Seconds since the earliest press among the pointers that are down; far below 0 when none is.</summary>
    public float TimeSinceDown
    {
        get
        {
            var first = float.MaxValue;
            foreach (var pointer in _pointers)
                if (pointer.State == PointerStates.Down)
                    first = MathF.Min(first, pointer.StateTime);
            return Clock.Time - first;
        }
    }

    /// <summary>The index of the first selected pointer, or the number of pointers when there is none.</summary>
    public int First(StateMask mask) => Next(-1, mask);

    /// <summary>
    /// The index of the next selected pointer after an index, or the number of pointers when there is none.
    /// </summary>
    public int Next(int index, StateMask mask)
    {
        do
            index++;
        while (index < _pointers.Count && (GetStateMask(_pointers[index]) & mask) == 0);
        return index;
    }

    public int GetCount(StateMask mask)
    {
        var count = 0;
        for (var i = First(mask); i < _pointers.Count; i = Next(i, mask))
            count++;
        return count;
    }

    /// <summary>The middle between the pointers; zero without any.</summary>
    public Vector2 GetPositionCurrent(StateMask mask) => GetMean(mask, static pointer => pointer.PositionCurrent);

    /// <inheritdoc cref="GetPositionCurrent"/>
    public Vector2 GetPositionPrevious(StateMask mask) => GetMean(mask, static pointer => pointer.PositionPrevious);

    /// <inheritdoc cref="GetPositionCurrent"/>
    public Vector2 GetPositionDown(StateMask mask) => GetMean(mask, static pointer => pointer.PositionDown);

    /// <summary>The average distance of the pointers from the middle of all that are pressed, in pixels.</summary>
    public float GetDistanceCurrent(StateMask mask) => GetMeanDistance(mask, static pointer => pointer.PositionCurrent);

    /// <inheritdoc cref="GetDistanceCurrent"/>
    public float GetDistancePrevious(StateMask mask) => GetMeanDistance(mask, static pointer => pointer.PositionPrevious);

    public float GetAverageDrag(StateMask mask)
    {
        var (sum, count) = (0f, 0);
        for (var i = First(mask); i < _pointers.Count; i = Next(i, mask), count++)
            sum += _pointers[i].TotalDrag;
        return count > 0 ? sum / count : 0;
    }

    /// <summary>How far the pointers turned around their middle in this frame, in radians, clockwise.</summary>
    public float GetAverageRoll(StateMask mask)
    {
        var previous = GetPositionPrevious(mask);
        var current = GetPositionCurrent(mask);
        var (sum, count) = (0f, 0);
        for (var i = First(mask); i < _pointers.Count; i = Next(i, mask), count++)
        {
            var p = GetDirection(_pointers[i].PositionPrevious - previous);
            var c = GetDirection(_pointers[i].PositionCurrent - current);
            sum += MathF.Asin(Math.Clamp(p.Y * c.X - p.X * c.Y, -1, 1));
        }
        return count > 0 ? sum / count : 0;
    }

    /// <summary>Whether a pointer holds the button.</summary>
    public bool IsDown(int button)
    {
        foreach (var pointer in _pointers)
            if (pointer.IsDown(button))
                return true;
        return false;
    }

    /// <summary>Whether a pointer holds the button or held it a frame ago.</summary>
    public bool WasDown(int button) => First((StateMask)((uint)StateMask.ButtonLeft << button)) < _pointers.Count;

    /// <summary>Whether a pointer has held the button since the last frame, so that its way since then is a drag.</summary>
    public bool IsDragged(int button) => First((StateMask)(1u << (button + PreviousShift))) < _pointers.Count;

    /// <summary>Whether a pointer changed to the state by this button in this frame.</summary>
    public bool OnState(int button, PointerStates state)
    {
        foreach (var pointer in _pointers)
            if (pointer.OnState(button, state))
                return true;
        return false;
    }

    private Vector2 GetMean(StateMask mask, Func<Pointer, Vector2> position)
    {
        var (sum, count) = (Vector2.Zero, 0);
        for (var i = First(mask); i < _pointers.Count; i = Next(i, mask), count++)
            sum += position(_pointers[i]);
        return count > 0 ? sum / count : default;
    }

    private float GetMeanDistance(StateMask mask, Func<Pointer, Vector2> position)
    {
        var centre = GetMean(StateMask.AnyButton, position);
        var (sum, count) = (0f, 0);
        for (var i = First(mask); i < _pointers.Count; i = Next(i, mask), count++)
            sum += Vector2.Distance(position(_pointers[i]), centre);
        return count > 0 ? sum / count : 0;
    }

    private static Vector2 GetDirection(Vector2 arm) => arm.Length() is > ShortestArm and var length ? arm / length : default;
}
