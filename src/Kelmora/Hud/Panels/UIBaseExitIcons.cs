/*
 * Opens and closes the icons that mark the exits of the base in view. SetActive starts either
 * change, and the time kept in _activeTime then drives the scale of the icons, the camera offset
 * and the moment when the object is switched off. OnFrame scales the icons; OnAfterFrame places
 * them over the exits or ends the closing. The icons keep the order of the segment's exit points,
 * and SelectExitItem relies on that to find the exit for a clicked icon.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Shows the exits of a base, with the camera moved back a little. A click on one sends the squad out there.</summary>
public sealed class UIBaseExitIcons : UIPlayComponent, IFoldOut
{
    private const float CloseDuration = 0.3f;
    private const float EdgeInset = 100;
    private const float SnapRange = 10;
    private const float StepOut = 2;

    private static readonly Easing.EStateful<Easing.EOut<Easing.EPower>> Grow = Easing.StatefulPowerOut(CloseDuration);
    private static readonly Easing.EStateful<Easing.EPower> Shrink = Easing.StatefulPowerIn(CloseDuration, 3);

    public Button? BtnToggle;
    public Image? IcoToggle;
    public Sprite? Sprite_InActive;
    public Sprite? Sprite_Active;

    /// <summary>The icon while the squad is not in the base.</summary>
    public Sprite? Sprite_NoPlayer;

    public UIBaseExitIconItem? ItemPrefab;

    private readonly List<UIBaseExitIconItem> _exitIcons = [];
    private TimedEvent _activeTime;
    private CamModifier? _camMod;

    public UIBasePanel? BaseUI { get; private set; }
    public bool IsActive => _activeTime.IsSet;
    public float TimeSinceActive => _activeTime.TimeSinceEvent;

    public void SetActive(bool active)
    {
        // Closing only changes the timer here. The object stays active so that OnFrame can shrink
        // the icons, and OnAfterFrame switches it off later.
        if (!_activeTime.SetChecked(active) || !active)
            return;
        SceneObject.Active = true;
        // Selects this object, so that a selection elsewhere closes the exits.
        Select(true);
    }

    public bool FoldAway()
    {
        if (!IsActive)
            return false;
        SetActive(false);
        return true;
    }

    public void UpdateButtonState()
    {
        if (IcoToggle is not null)
            IcoToggle.Sprite = BaseUI?.HoldsSquad != true ? Sprite_NoPlayer : IsActive ? Sprite_Active : Sprite_InActive;
    }

    /// <summary>Sends the squad out by an exit, and shows the squad.</summary>
    public void SelectExitItem(UIBaseExitIconItem item)
    {
        var index = _exitIcons.IndexOf(item);
        // An icon that is not in the list gives -1. When a check fails, the squad stays as it is
        // and only the view changes.
        if (index >= 0 && BaseUI is { HoldsSquad: true, Segment.ExitPoints: { } exits } && index < exits.Length && World is { Squad: { } squad } world)
        {
            var start = world.SnapToGround(exits[index].Position, SnapRange);
            // The old tasks go first, because clearing them after Order would drop the new move
            // too.
            squad.ClearTasks();
            squad.SetGarrisoned(null);
            squad.WarpToPosition(start);
            squad.Order(new TaskMove(world.SnapToGround(start + exits[index].Forward * StepOut, SnapRange)));
        }
        PlayUI?.SetViewMode(UIPlay.ViewModes.Explore);
    }

    /// <summary>
    /// Moves a point outside a rectangle to its border, on the line towards the middle. The border lies inside by the inset.
    /// </summary>
    public static Vector2 ClampToEdge(RectTransform rect, Vector2 point, float inset)
    {
        var area = rect.Rect;
        area = new(area.X + inset, area.Y + inset, area.Width - 2 * inset, area.Height - 2 * inset);
        // Measures from the middle in shares of the area, so the border lies at 0.5. With an area
        // from (-400, -200) of size (800, 400), the point (800, 100) gives (1, 0.25) and a reach
        // of 1; halving that leads to (400, 50). The middle itself has reach 0 and returns before
        // the division. The rectangle must be larger than twice the inset in both directions.
        var offset = (point - area.Min) / area.Size - new Vector2(0.5f);
        var reach = MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y));
        return reach < 0.5f ? point : area.Min + (offset * (0.5f / reach) + new Vector2(0.5f)) * area.Size;
    }

    protected override void OnCreate() => BaseUI = GetAbove<UIBasePanel>();

    protected override void OnEnable()
    {
        Select(true);
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.AddModifier(_camMod ??= new CamModifier(this));
    }

    protected override void OnDisable()
    {
        if (_camMod is not null && CameraManager.Instance.IsAlive())
            CameraManager.Instance.RemoveModifier(_camMod);
        Select(false);
    }

    protected override void OnFrame()
    {
        var step = Scalar.Clamp01(IsActive ? Grow.Evaluate(_activeTime) : Shrink.Evaluate(_activeTime));
        // Covers a share of the remaining way: from 0.5 towards 1, a step of 0.5 gives 0.75. The
        // clamp prevents overshooting.
        foreach (var icon in _exitIcons)
            icon.Transform.LocalScale += (new Vector3(IsActive ? 1 : 0) - icon.Transform.LocalScale) * step;
    }

    protected override void OnAfterFrame()
    {
        if (!IsActive && TimeSinceActive > CloseDuration)
        {
            SceneObject.Active = false;
            return;
        }
        if (CameraManager.FindMainCamera() is { } camera && GetAbove<Canvas>() is { } canvas)
            PlaceIcons(camera, canvas);
        // Closes the exits once the selection has left them, but waits until the button and all
        // touches are up. The call goes through the panel, which shows the squad instead if it has
        // left the base meanwhile.
        if (IsActive && !Engine.Devices.InputState.IsHeld(Engine.Devices.MouseButton.Left) && Engine.Devices.InputState.Touches.IsEmpty
            && PointerSystem.Current?.IsSelectedWithin(SceneObject) == false)
            BaseUI?.ToggleExitButtons();
    }

    private void Select(bool enable)
    {
        // Clears the selection only while it is still this object, so that a newer one elsewhere
        // survives.
        if (PointerSystem.Current is { } pointers && (enable || ReferenceEquals(pointers.Selected, SceneObject)))
            pointers.Selected = enable ? SceneObject : null;
    }

    private void PlaceIcons(Camera camera, Canvas canvas)
    {
        var exits = BaseUI?.Segment?.ExitPoints ?? [];
        for (var i = 0; i < exits.Length && ItemPrefab is not null; i++)
        {
            if (i >= _exitIcons.Count)
            {
                _exitIcons.Add(ItemPrefab.Instantiate(Transform, enable: true));
                // Starts at scale zero, from which OnFrame lets it grow.
                _exitIcons[i].Transform.LocalScale = default;
            }
            var rect = (RectTransform)Transform;
            if (canvas.ScreenToLocal(rect, camera.WorldToScreen(exits[i].Position).AsVector2(), out var local))
                _exitIcons[i].Transform.LocalPosition = new(ClampToEdge(rect, local, EdgeInset), 0);
        }
        // Drops icons left from a base with more exits. Taking them from the end keeps the other
        // indices matched to their exits.
        while (_exitIcons.Count > exits.Length)
        {
            _exitIcons[^1].SceneObject.Destroy();
            _exitIcons.RemoveAt(_exitIcons.Count - 1);
        }
    }

    /// <summary>Moves the camera back, so that all exits are in view.</summary>
    private sealed class CamModifier(UIBaseExitIcons icons) : ICameraModifier
    {
        private const float Distance = 3;
        private const float OpenRate = 2;

        public void Apply(ref CameraData camera)
        {
            // Opening takes 0.5 seconds at a rate of 2, closing takes CloseDuration. After 0.25
            // seconds of opening, along is 0.5.
            var along = Scalar.Clamp01(icons.IsActive ? OpenRate * icons.TimeSinceActive : 1 - icons.TimeSinceActive / CloseDuration);
            var back = Easing.PowerInOut(0, Distance, 2, along);
            camera.Position -= camera.Forward * back;
            // The far plane moves out by more than the camera moves back, so distant things are
            // not cut off.
            camera.Far += 2 * back;
        }
    }
}
