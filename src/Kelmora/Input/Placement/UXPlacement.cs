using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Units;

namespace Kelmora.Input;

/// <summary>
/// Moves what is being placed. With the mouse, it follows the cursor and is placed by a click; a finger drags it, and
/// places it by a tap. R rotates it, and the right button cancels.
/// </summary>
public class UXPlacement : UXPlayInteraction, IInteraction
{
    private const float TapTravel = 8;
    private const float PlacedShake = 0.1f;
    private const float PlacedShakeSeconds = 0.3f;

    // A press this near to the thing's place is one on the thing: explosions reach this far, and houses are this wide.
    private const float Slack = 3;
    private const float MiddleOfHouse = 2;

    // When the cursor has been over unsuitable places for longer than this, the player is not just on his way to a
    // button.
    private const double OnTheWaySeconds = 1.5;

    /// <summary>The layers on which a thing can be placed.</summary>
    public int PlaceMask;

    private IPlacementInterface? _placement;
    private Vector3 _position;

    // The last place where this preview fitted. It is kept when the player clicks elsewhere.
    private Vector3? _fitting;
    private double _lastFit;
    private EBuilding? _fitted;
    private Modes _mode;
    private bool _isBrokenOff;

    public enum Modes
    {
        Auto = 0,

        /// <summary>The thing is placed where the pointer is.</summary>
        Direct = 1,

        /// <summary>The thing moves as far as the pointer moves.</summary>
        Indirect = 2,
    }

    public void Initialise(IPlacementInterface placement, Modes mode)
    {
        _placement = placement;
        _mode = mode;
    }

    public virtual bool OnBegin(Performance performance)
    {
        if (_placement is null)
            return false;
        _position = _placement.Location;
        var preview = (_placement as PlacementManager)?.Instance;
        _fitting = _placement.IsPlacementValid ? _position : ReferenceEquals(preview, _fitted) ? _fitting : null;
        _fitted = preview;
        if (_placement.IsPlacementValid)
            _lastFit = Clock.UnscaledNow;
        _isBrokenOff = performance.DownCount > 1;
        return true;
    }

    public virtual void OnUpdate(Performance performance)
    {
        if (_placement is not { IsActive: true } placement)
        {
            performance.SetInteraction(null, true);
            return;
        }
        if (performance.IsDown(1))
        {
            placement.Cancel();
            performance.SetInteraction(null, true);
            return;
        }
        // A press on a mission's sign is meant for the mission, and for the ability only if the sign marks an enemy.
        if (placement is AbilityManager && performance.OnState(0, PointerStates.Down) && PlayDispatcher.IsMarked(performance.PositionCurrent)
            && PlayDispatcher.GameInteractions?.EntityOrder?.IsForEnemy(performance) != true)
        {
            placement.Cancel();
            performance.SetInteraction(null, true);
            PlayDispatcher.OfferPress(performance);
            return;
        }
        // With a second finger, the gesture is no tap. Outside a base, it then moves the view.
        _isBrokenOff |= performance.DownCount > 1;
        if (_isBrokenOff && PlayDispatcher.IsExploring && performance.SetInteraction(PlayDispatcher.GameInteractions?.CameraControls, true))
            return;
        Follow(placement, performance);
        if (performance.IsMouse ? performance.OnState(0, PointerStates.Down) : performance.DownCount == 0)
            performance.SetInteraction(null, false);
    }

    public virtual void OnCancel(Performance performance) { }

    public virtual void OnEnd(Performance performance)
    {
        if (_isBrokenOff || performance.AverageDrag >= TapTravel)
            return;
        if (_placement is AbilityManager { IsActive: true } && FindElsewhere(performance, 0) is not null)
            PlayDispatcher.PlayUI?.ShowRefusal("That is too far to throw. Walk closer first.", performance.PositionCurrent);
        else if (performance.IsMouse || _placement is not PlacementManager manager || FindElsewhere(performance, MiddleOfHouse) is not { } place)
            PerformPlacement();
        else
        {
            // A finger that taps beside the preview only moves it there, and pays nothing yet.
            manager.Location = place;
            if (!manager.IsPlacementValid)
                PerformPlacement();
        }
        if (_placement is AbilityManager { IsActive: false })
            PlayDispatcher.NotifyThrown(performance.PositionCurrent);
    }

    public void PerformPlacement()
    {
        if (_placement is not PlacementManager manager)
        {
            _placement?.Submit();
            return;
        }
        if (manager is { IsPlacementValid: false, Instance: { } preview })
            PlayDispatcher.PlayUI?.ShowRefusal(manager.Refusal, preview.Transform);
        var type = manager.SelectedType;
        var result = manager.IsPlacementValid ? manager.PerformPlacement() : default;
        if (result.IsUnaffordable)
            PlayDispatcher.PlayUI?.ShowInsufficientCost(type, type?.GetTemplateCost(null) ?? default);
        else if (result.IsSuccess && Settings.IsCameraShakeOn && Play?.GetCameraShake() is { } shake)
            shake.Shake(PlacedShake, PlacedShakeSeconds);
    }

    protected override void OnFrame()
    {
        if (_placement is { IsActive: true } && InputState.WentDown(Key.R) && !InputState.Device.IsTextInputActive
            && PlayDispatcher.PlayUI is not { IsCovered: true })
            _placement.Orientation = (_placement.Orientation + 1) & 3;
    }

    /// <summary>The place at which the player points; null when that is the thing being placed.</summary>
    private Vector3? FindElsewhere(Performance performance, float height) =>
        CameraManager.FindMainCamera() is { } main && UXPlayDispatcher.GetSight(main, performance.PositionCurrent) is var sight
        && Vector3.Cross(sight.Direction, _placement!.Location + height * Vector3.UnitY - sight.Origin).Length() > Slack
        && World?.Raycast(sight, out var hit, PlaceMask) == true ? hit.Position : null;

    private void Follow(IPlacementInterface placement, Performance performance)
    {
        // A mouse that has left the window moves nothing.
        if (CameraManager.FindMainCamera() is not { } main || performance.IsMouse && InputState.MousePosition == InputDevice.MouseAway)
            return;
        var isDirect = _mode == Modes.Direct || _mode == Modes.Auto && performance.IsMouse;
        if (placement is PlacementManager manager)
            manager.UsePositionOver = !isDirect;
        var now = UXPlayDispatcher.GetSight(main, performance.GetPositionCurrent(Performance.StateMask.Anything));
        if (isDirect && !performance.IsOverWorld)
        {
            // The pointer may be on its way to the button that builds, so the thing goes back to where it fitted.
            if (!placement.IsPlacementValid && _fitting is { } fitting && Clock.UnscaledNow - _lastFit < OnTheWaySeconds)
                placement.Location = fitting;
            return;
        }
        if (isDirect)
        {
            if (World is { } world && world.Raycast(now, out var hit, PlaceMask))
                placement.Location = hit.Position;
            if (placement.IsPlacementValid)
            {
                _fitting = placement.Location;
                _lastFit = Clock.UnscaledNow;
            }
            return;
        }
        var plane = new Plane(Vector3.UnitY, -_position.Y);
        var before = UXPlayDispatcher.GetSight(main, performance.GetPositionPrevious(Performance.StateMask.Anything));
        if (performance.DownCount != 1 || now == before || !before.Hit(plane, out var a) || !now.Hit(plane, out var b))
            return;
        _position += now.At(b) - before.At(a);
        placement.Location = _position;
    }
}
