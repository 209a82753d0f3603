using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>
/// Two sticks on the screen: one to walk, one to aim and fire. Touching one steers the squad by hand. When there is a button to
/// bring it back, a double tap hides the stick for walking.
/// </summary>
public sealed partial class UITwinStick : UIPlayComponent, IUpdatable
{
    private const float DoubleTap = 0.25f;
    private const float MoveDuration = 0.2f;
    private const float ArrowDuration = 0.3f;
    private const float UpdateDuration = 0.5f;
    private const float HalfTurn = 180;

    public UIJoystick? JoystickMove;
    public UIJoystick? JoystickAttack;

    /// <summary>The button that brings the hidden stick back.</summary>
    public Button? ToggleButton;
    public Image? ToggleBtnImg;

    /// <summary>True when units that are steered by this slide along walls.</summary>
    public bool EnableAssisted = true;

    private int _activeRef;
    private TimedEvent _isEnabled;
    private TimedEvent _lastTap;
    private TaskTwinStick? _task;
    private Updatables.Reference _updateBinding;

    // While a page covers the land, the sticks have no effect.
    public Vector2 Movement => IsCovered ? default : _keys != default ? _keys : JoystickMove?.Value ?? default;
    public Vector2 Attack => IsCovered ? default : JoystickAttack?.Value ?? default;
    private bool IsCovered => PlayUI is { IsCovered: true };

    /// <summary>True while a unit is steered by these sticks.</summary>
    public bool IsActive => _activeRef > 0;
    public float TimeSinceEnable => _isEnabled.TimeSinceEvent;

    /// <summary>True while a stick is pulled or a key for walking is held.</summary>
    public bool IsHeld => _held.IsSet;

    public void RegisterActive(bool enable) => _activeRef += enable ? 1 : -1;

    /// <summary>The order of these sticks, which steers a vehicle.</summary>
    public TaskTwinStick RequireTask() => _task ??= new TaskTwinStick { TwinStickUI = this, EnableAssisted = EnableAssisted };

    /// <summary>Hides the stick for walking, or brings it back.</summary>
    public void ToggleEnabled()
    {
        _isEnabled.Set(!_isEnabled.IsSet);
        if (!_updateBinding.IsValid && Play is { } play)
            _updateBinding = play.OnUpdate.Register(0, this);
        UpdateVisuals();
    }

    void IUpdatable.OnUpdate()
    {
        UpdateVisuals();
        if (TimeSinceEnable > UpdateDuration)
            _updateBinding.Dispose();
    }

    protected override void OnCreate()
    {
        _isEnabled = ToggleButton is null ? TimedEvent.DefaultOn : TimedEvent.DefaultOff;
        foreach (var joystick in (ReadOnlySpan<UIJoystick?>)[JoystickMove, JoystickAttack])
        {
            if (joystick is not { } stick)
                continue;
            stick.OnActivation += _ => BeginSteering();
            stick.OnTap += () => Joystick_Tapped(stick).Forget();
        }
        UpdateVisuals();
    }

    protected override void OnDestroy() => _updateBinding.Dispose();

    /// <summary>
    /// Lets the player steer the squad by hand, unless the squad sits in a vehicle, which has an order of its own.
    /// </summary>
    private void BeginSteering()
    {
        // When the squad is steered already, the order is not given again, because that would play its sound at each touch.
        if (Play is { Squad: { Vehicle: null, Tasks: not [TaskTwinStick] } squad })
            squad.SetTwinStickMode();
    }

    private async ValueTask Joystick_Tapped(UIJoystick joystick)
    {
        if (ToggleButton is null)
            return;
        if (_lastTap.IsSet && _lastTap.TimeSinceEvent < DoubleTap)
            ToggleEnabled();
        else
            _lastTap.Set();
        if (PlayUI?.ToolAlertUI is not { } reference || await reference is not { } alert || !joystick.IsAlive())
            return;
        if (_isEnabled.IsSet)
            alert.Begin("Double-tap to toggle", joystick.Transform);
        else
            alert.CancelFor(joystick.Transform);
    }

    private void UpdateVisuals()
    {
        var time = TimeSinceEnable;
        if (ToggleBtnImg is not null)
        {
            var angle = Easing.PowerInOut(0, HalfTurn, 2, Scalar.Clamp01(time / ArrowDuration));
            ToggleBtnImg.Transform.LocalRotation = Turn.Euler(0, 0, _isEnabled.IsSet ? HalfTurn - angle : angle);
        }
        if (JoystickMove is not null)
        {
            var lerp = Scalar.Clamp01(time / MoveDuration);
            var shown = _isEnabled.IsSet ? Easing.PowerOut(0, 1, 2, lerp) : 1 - Easing.PowerIn(0, 1, 2, lerp);
            JoystickMove.Transform.LocalRotation = Turn.Euler(0, 0, (1 - shown) * (_isEnabled.IsSet ? HalfTurn : -HalfTurn));
            JoystickMove.Transform.LocalScale = new(shown);
            JoystickMove.SceneObject.Active = _isEnabled.IsSet || time < MoveDuration;
        }
        if (ToggleButton is not null)
            ToggleButton.SceneObject.Active = !_isEnabled.IsSet;
    }
}
