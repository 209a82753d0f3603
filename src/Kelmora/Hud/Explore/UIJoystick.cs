using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>A stick on the screen. The player presses it and pulls in a direction.</summary>
public sealed class UIJoystick : Component, IPointerDownHandler, IBeginDragHandler, IDragHandler, IPointerUpHandler
{
    private const float TapDuration = 0.1f;
    private const float TapReach = 0.1f;

    private static readonly Easing.EInOut<Easing.EPower> Travel = Easing.PowerInOut(0.2f);

    /// <summary>The knob of the stick, which is placed by its anchors.</summary>
    public RectTransform? Nub;

    private TimedEvent<Vector2> _input;

    /// <summary>Raised with true when the stick is pressed, and false when it is released.</summary>
    public event Action<bool>? OnActivation;

    /// <summary>Raised after a short press that hardly moved the stick.</summary>
    public event Action? OnTap;

    /// <summary>The direction of the stick, right and up; length 1 is all the way.</summary>
    public Vector2 Value => _input.Value;

    public void OnPointerDown(PointerEvent pointer)
    {
        _input.Set(default);
        OnActivation?.Invoke(true);
    }

    /// <summary>Keeps the drag from reaching what lies below the stick.</summary>
    public void OnBeginDrag(PointerEvent pointer) { }

    public void OnDrag(PointerEvent pointer)
    {
        var rect = (RectTransform)Transform;
        if (!_input.IsSet || GetAbove<Canvas>() is not { } canvas || !canvas.ScreenToLocal(rect, pointer.Position, out var local))
            return;
        var area = rect.Rect;
        SetValue((local - area.Min) / area.Size * 2 - Vector2.One);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (!_input.IsSet)
            return;
        if (Value.LengthSquared() < TapReach && _input.TimeSinceEvent < TapDuration)
            OnTap?.Invoke();
        _input.Clear();
        OnActivation?.Invoke(false);
    }

    protected override void OnDisable()
    {
        if (_input.IsSet)
            _input.Clear();
    }

    protected override void OnAfterFrame()
    {
        if (Nub is null)
            return;
        var travel = Travel.Evaluate(_input.TimeSinceEvent);
        var place = new Vector2(0.5f) + Value * (0.5f * Scalar.Clamp01(_input.IsSet ? travel : 1 - travel));
        Nub.SetAnchors(place, place);
    }

    private void SetValue(Vector2 value) => _input.SetNoNotify(value.LengthSquared() > 1 ? Vector2.Normalize(value) : value);
}
