namespace Kelmora.Input;

/// <summary>A finger on the world, or the mouse with all its buttons. Positions are pixels from the lower left.</summary>
public sealed class Pointer
{
    public const int MouseId = -1;

    // The interface tells the mouse's buttons apart as -1, -2 and -3.
    private const int LastMouseId = -3;

    public Pointer(int deviceId, Vector2 position)
    {
        DeviceId = IsMouseId(deviceId) ? MouseId : deviceId;
        StateTime = Clock.Time;
        PositionDown = PositionPrevious = PositionCurrent = position;
    }

    /// <summary>The finger's number from 0 on, or <see cref="MouseId"/>.</summary>
    public int DeviceId { get; }

    /// <summary>Whether the pointer exists while no button is held.</summary>
    public bool SupportsHover => IsMouse;

    /// <summary>The button that changed last: 0 left or a finger, 1 right, 2 middle.</summary>
    public int StateButton { get; private set; }

    public PointerStates State { get; private set; }

    /// <summary>One bit for each button that is held.</summary>
    public int ButtonMaskCurrent { get; private set; }

    /// <summary>One bit for each button that was held in the last frame.</summary>
    public int ButtonMaskPrevious { get; private set; }

    public float StateTime { get; private set; }
    public int StateFrame { get; private set; }
    public Vector2 PositionDown { get; private set; }
    public Vector2 PositionPrevious { get; private set; }
    public Vector2 PositionCurrent { get; private set; }

    /// <summary>True when no part of the interface lies between the pointer and the world.</summary>
    public bool IsOverWorld { get; internal set; } = true;

    /// <summary>The distance covered since the last press, in pixels.</summary>
    public float TotalDrag { get; private set; }

    public bool IsMouse => IsMouseId(DeviceId);

    public static bool IsMouseId(int deviceId) => deviceId is >= LastMouseId and <= MouseId;

    public bool IsDown(int button) => (ButtonMaskCurrent & (1 << button)) != 0;

    /// <summary>Whether the pointer changed to this state in this frame.</summary>
    public bool OnState(PointerStates state) => State == state && StateFrame == Clock.FrameCount;

    /// <inheritdoc cref="OnState(PointerStates)"/>
    public bool OnState(int button, PointerStates state) => StateButton == button && OnState(state);

    public void SetPosition(Vector2 position)
    {
        TotalDrag += Vector2.Distance(PositionCurrent, position);
        PositionCurrent = position;
    }

    public void SetState(int button, PointerStates state)
    {
        State = state;
        if (state == PointerStates.Down)
            ButtonMaskCurrent |= 1 << button;
        else
            ButtonMaskCurrent &= ~(1 << button);
        StateButton = button;
        StateTime = Clock.Time;
        StateFrame = Clock.FrameCount;
    }

    internal void Press(int button, Vector2 position)
    {
        SetState(button, PointerStates.Down);
        PositionCurrent = PositionDown = position;
        TotalDrag = 0;
    }

    /// <summary>Stores the current values as those of the last frame.</summary>
    internal void BeginFrame()
    {
        PositionPrevious = PositionCurrent;
        ButtonMaskPrevious = ButtonMaskCurrent;
    }
}
