using System.Runtime.InteropServices;

namespace Kelmora.Engine.Devices;

/// <summary>The fingers on the screen, in the order in which they touched it.</summary>
internal sealed class TouchList
{
    private readonly List<Touch> _touches = [];
    private readonly List<long> _fingers = [];

    // One bit for each finger number that became free in this frame. It is not given out again in the same frame, so
    // that the game can see that the finger is gone.
    private uint _resting;

    public ReadOnlySpan<Touch> All => CollectionsMarshal.AsSpan(_touches);

    public void BeginFrame()
    {
        _resting = 0;
        for (var i = _touches.Count - 1; i >= 0; i--)
        {
            var touch = _touches[i];
            if (touch.IsDown)
            {
                _touches[i] = touch with { Phase = TouchPhase.Stationary, Delta = default };
                continue;
            }
            if (touch.FingerId < 32)
                _resting |= 1u << touch.FingerId;
            _touches.RemoveAt(i);
            _fingers.RemoveAt(i);
        }
    }

    /// <summary>
    /// Applies a report to the finger's touch. Returns false, and changes nothing, when the report has to wait for the
    /// next frame because the touch has just begun or ended.
    /// </summary>
    public bool TryTell(in InputEvent report)
    {
        var index = _fingers.IndexOf(report.Code);
        if (report.Kind == InputEventKind.TouchDown)
        {
            if (index >= 0)
                return _touches[index].IsDown;
            _fingers.Add(report.Code);
            _touches.Add(new Touch(FreeId(), TouchPhase.Began, report.Value, default));
            return true;
        }

        if (index < 0 || !_touches[index].IsDown)
            return true;
        var touch = _touches[index];
        if (touch.Phase == TouchPhase.Began)
            return false;
        _touches[index] = report.Kind switch
        {
            InputEventKind.TouchCancel => touch with { Phase = TouchPhase.Cancelled },
            InputEventKind.TouchUp => MoveTo(touch, report.Value, TouchPhase.Ended),
            _ => MoveTo(touch, report.Value, TouchPhase.Moved),
        };
        return true;
    }

    public bool TryCancelAll()
    {
        foreach (var touch in _touches)
            if (touch.Phase == TouchPhase.Began)
                return false;
        for (var i = 0; i < _touches.Count; i++)
            if (_touches[i].IsDown)
                _touches[i] = _touches[i] with { Phase = TouchPhase.Cancelled };
        return true;
    }

    private static Touch MoveTo(in Touch touch, Vector2 position, TouchPhase phase) =>
        touch with { Phase = phase, Position = position, Delta = touch.Delta + position - touch.Position };

    private int FreeId()
    {
        var id = 0;
        while ((id < 32 && (_resting & (1u << id)) != 0) || IsTaken(id))
            id++;
        return id;
    }

    private bool IsTaken(int id)
    {
        foreach (var touch in _touches)
            if (touch.FingerId == id)
                return true;
        return false;
    }
}
