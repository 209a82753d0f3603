using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Units;

namespace Kelmora.Input;

/// <summary>
/// Moves what is being placed: the mouse has it under the cursor and puts it down with a click, a finger draws it along
/// and puts it down with a tap. R turns it, the right button puts it away.
/// </summary>
public class UXPlacement : UXPlayInteraction, IInteraction
{
    private const float TapTravel = 8;
    private const float PlacedShake = 0.1f;
    private const float PlacedShakeSeconds = 0.3f;

    // What bursts still reaches so far beyond the place where it lands, and a house so far from its middle.
    private const float Slack = 3;
    private const float MiddleOfHouse = 2;

    // Whoever holds it longer over a place where it can't be means that place, and is not on his way to a button.
    private const double OnTheWaySeconds = 1.5;

    /// <summary>What it can be put onto.</summary>
    public int PlaceMask;

    private IPlacementInterface? _placement;
    private Vector3 _position;

    // The last place where this preview fitted; a click elsewhere doesn't forget it.
    private Vector3? _fitting;
    private double _lastFit;
    private EBuilding? _fitted;
    private Modes _mode;
    private bool _isBrokenOff;

    public enum Modes
    {
        Auto = 0,

        /// <summary>It is where the pointer is.</summary>
        Direct = 1,

        /// <summary>It moves as the pointer moves.</summary>
        Indirect = 2,
    }

    public void Initialise(IPlacementInterface placement, Modes mode) => (_placement, _mode) = (placement, mode);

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
        // A flag is followed, and shot at only where it marks an enemy.
        if (placement is AbilityManager && performance.OnState(0, PointerStates.Down) && PlayDispatcher.IsMarked(performance.PositionCurrent)
            && PlayDispatcher.GameInteractions?.EntityOrder?.IsForEnemy(performance) != true)
        {
            placement.Cancel();
            performance.SetInteraction(null, true);
            PlayDispatcher.OfferPress(performance);
            return;
        }
        // A second finger means something else than a tap: out in the land, the view.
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
            // A finger that taps beside the preview means that place, and pays nothing yet.
            manager.Location = place;
            if (!manager.IsPlacementValid)
                PerformPlacement();
        }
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

    /// <summary>Where the player points, unless that is at what he places.</summary>
    private Vector3? FindElsewhere(Performance performance, float height) =>
        CameraManager.FindMainCamera() is { } main && UXPlayDispatcher.GetSight(main, performance.PositionCurrent) is var sight
        && Vector3.Cross(sight.Direction, _placement!.Location + height * Vector3.UnitY - sight.Origin).Length() > Slack
        && World?.Raycast(sight, out var hit, PlaceMask) == true ? hit.Position : null;

    private void Follow(IPlacementInterface placement, Performance performance)
    {
        // A mouse that was let go draws nothing along.
        if (CameraManager.FindMainCamera() is not { } main || performance.IsMouse && InputState.MousePosition == InputDevice.MouseAway)
            return;
        var isDirect = _mode == Modes.Direct || _mode == Modes.Auto && performance.IsMouse;
        if (placement is PlacementManager manager)
            manager.UsePositionOver = !isDirect;
        var now = UXPlayDispatcher.GetSight(main, performance.GetPositionCurrent(Performance.StateMask.Anything));
        if (isDirect && !performance.IsOverWorld)
        {
            // On its way to a button the pointer leaves it where that can still build it.
            if (!placement.IsPlacementValid && _fitting is { } fitting && Clock.UnscaledNow - _lastFit < OnTheWaySeconds)
                placement.Location = fitting;
            return;
        }
        if (isDirect)
        {
            if (World is { } world && world.Raycast(now, out var hit, PlaceMask))
                placement.Location = hit.Position;
            if (placement.IsPlacementValid)
                (_fitting, _lastFit) = (placement.Location, Clock.UnscaledNow);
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
