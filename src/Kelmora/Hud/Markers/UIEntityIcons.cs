using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// Icons over objects in the world. Get one with <see cref="RequireEntitySprite(MonoEntity, string, Sprite, Func{bool})"/>, and
/// give it back with <see cref="RemoveEntitySprite(ref UIEntityIconItem, Sprite)"/> once for each request.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed class UIEntityIcons : UIPlayComponent
{
    /// <summary>The template for names that no other template has.</summary>
    public UIEntityIconItem? DefaultIcon;

    /// <summary>
    /// The templates, which are found by their names. Where icons meet, those of a later template keep their place.
    /// </summary>
    public UIEntityIconItem[] Templates = [];

    /// <summary>The area above the bars at the bottom. In the view of a base, an icon below it would seem to belong to a button.</summary>
    public RectTransform? FreeArea;

    /// <summary>How often an icon is moved away from plates and other icons before it is hidden.</summary>
    private const int MostSteps = 6;

    private readonly List<UIEntityIconItem> _inactivePool = [];
    private readonly List<UIEntityIconItem> _activeInstances = [];
    private readonly PlatesInFront _plates;
    private View _view;
    private UIEntityIconItem? _hovered;
    private object? _named;

    /// <summary>
    /// The view for which the icons were last placed. While it stays the same, icons that don't move are not placed again.
    /// </summary>
    private readonly record struct View(Camera Camera, Vector3 Position, Quaternion Rotation, float FieldOfView, Rect Area);

    public UIEntityIcons() => _plates = new(this);

    public UIEntityIconItem? GetPrefab(string? name)
    {
        foreach (var template in Templates)
            if (template.Name == name)
                return template;
        return DefaultIcon;
    }

    /// <summary>Returns the icon of a template over an entity. Further requests get the same icon.</summary>
    /// <param name="icon">The picture of the icon; null for that of the template.</param>
    /// <param name="enabler">The icon is shown only while this returns true; null to show it always.</param>
    public UIEntityIconItem? RequireEntitySprite(MonoEntity entity, string? template, Sprite? icon = null, Func<bool>? enabler = null) =>
        RequireEntitySprite(GenericTarget.FromComponent(entity), GetPrefab(template), icon, enabler);

    /// <inheritdoc cref="RequireEntitySprite(MonoEntity, string, Sprite, Func{bool})"/>
    public UIEntityIconItem? RequireEntitySprite(GenericTarget target, UIEntityIconItem? template, Sprite? icon = null, Func<bool>? enabler = null)
    {
        if ((template ?? DefaultIcon) is not { } source)
            return null;
        var item = RequireInstance(target, source);
        item.Pictures[^1] = icon;
        item.ShowPicture();
        if (item.Pictures.Count == 1)
            item.Offset = default;
        item.Enabler = enabler;
        item.SceneObject.Active = item.SeenAt is not null && enabler?.Invoke() != false;
        UpdateEnabled();
        return item;
    }

    public UIEntityIconItem RequireInstance(GenericTarget target, UIEntityIconItem template)
    {
        foreach (var active in _activeInstances)
            if (active.Target == target && ReferenceEquals(active.Source, template))
            {
                active.Pictures.Add(null);
                return active;
            }
        var index = _inactivePool.FindIndex(pooled => ReferenceEquals(pooled.Source, template));
        UIEntityIconItem item;
        if (index >= 0)
        {
            item = _inactivePool[index];
            _inactivePool.RemoveAt(index);
            item.SetAnimation(UIEntityIconItem.Animations.None);
        }
        else
        {
            item = template.Instantiate(template.Transform.Parent, enable: false);
            item.Source = template;
        }
        item.Target = target;
        item.SeenAt = null;
        item.Pictures.Add(null);
        Stack(item);
        return item;
    }

    /// <summary>Adds an icon to the list, which is in the order of drawing, the topmost last.</summary>
    private void Stack(UIEntityIconItem item)
    {
        var rank = Array.IndexOf(Templates, item.Source);
        var place = _activeInstances.FindLastIndex(below => Array.IndexOf(Templates, below.Source) <= rank) + 1;
        _activeInstances.Insert(place, item);
        for (; place < _activeInstances.Count; place++)
            _activeInstances[place].Transform.SiblingIndex = int.MaxValue;
    }

    /// <summary>
    /// Gives an icon back. It is removed when its last owner gives it back. Does nothing for an icon that is gone already.
    /// </summary>
    /// <param name="icon">The picture that was requested with the icon.</param>
    public void RemoveEntitySprite(ref UIEntityIconItem? item, Sprite? icon = null)
    {
        if (item is not null && _activeInstances.IndexOf(item) is >= 0 and var index)
        {
            item.Pictures.RemoveAt(Math.Max(item.Pictures.LastIndexOf(icon), 0));
            if (item.Pictures.Count > 0)
                item.ShowPicture();
            else
                Rest(index);
        }
        item = null;
    }

    private void Rest(int index)
    {
        var item = _activeInstances[index];
        _activeInstances.RemoveAt(index);
        item.Target = default;
        item.Enabler = null;
        item.SceneObject.Active = false;
        _inactivePool.Add(item);
        UpdateEnabled();
    }

    /// <summary>Removes all icons over a target, or those of one template, even if they still have owners.</summary>
    public void RemoveEntitySprite(GenericTarget target, UIEntityIconItem? template)
    {
        for (var i = _activeInstances.Count - 1; i >= 0; i--)
            if (_activeInstances[i].Target == target && (template is null || ReferenceEquals(_activeInstances[i].Source, template)))
                Drop(i);
        UpdateEnabled();
    }

    /// <summary>The object that a click on an icon selects; for the icon of a base, its beacon. Null without an icon.</summary>
    public Component? FindTarget(Vector2 screen) => FindItem(screen)?.Target.Component switch
    {
        BaseSegment { Activators: [var beacon, ..] } => beacon,
        Component target and (IPlayItem or BaseSegment) => target,
        _ => null,
    };

    public bool HasIconAt(Vector2 screen) => FindItem(screen) is not null;

    /// <summary>The mission whose target the icon at a point marks; null when there is none.</summary>
    public MissionInstanceV2? FindMission(Vector2 screen) => FindItem(screen) is { } item ? World?.MissionSystemV2?.FindPointingAt(item.Target) : null;

    /// <summary>The icon at a point. When several overlap, the one whose middle is nearest.</summary>
    private UIEntityIconItem? FindItem(Vector2 screen)
    {
        if (GetAbove<Canvas>() is not { } canvas)
            return null;
        var (found, nearest) = ((UIEntityIconItem?)null, float.MaxValue);
        foreach (var item in _activeInstances)
            if (item is { SceneObject.IsLive: true, Transform: RectTransform { Rect: var rect } disc } && canvas.ScreenToLocal(disc, screen, out var local)
                && Vector2.Distance(local, rect.Center) is var distance && distance < rect.Width / 2 && distance < nearest)
                (found, nearest) = (item, distance);
        return found;
    }

    protected override void OnAfterFrame()
    {
        if (CameraManager.FindMainCamera() is not { } camera || GetAbove<Canvas>() is not { } canvas)
            return;
        // The map has icons of its own, and cinematics have none.
        var isOff = PlayUI is { ViewMode: UIPlay.ViewModes.Map or UIPlay.ViewModes.Cinematic };
        var now = new View(camera, camera.Transform.Position, camera.Transform.Rotation, camera.FieldOfView, ((RectTransform)canvas.Transform).Rect);
        var isSameView = now == _view;
        _view = now;
        _plates.Update();
        var lowest = PlayUI is { ViewMode: UIPlay.ViewModes.Base } && FreeArea is { } free ? free.RectIn((RectTransform)Transform).Min.Y : float.MinValue;
        for (var i = _activeInstances.Count - 1; i >= 0; i--)
        {
            var item = _activeInstances[i];
            if (!item.IsAlive() || !item.Target.IsValid)
            {
                Drop(i);
                continue;
            }
            // No icon covers soldiers at work.
            var isWanted = item.Enabler?.Invoke() != false && item.Target.Component is not IEntityConstructable { Construction.IsWorkedAt: true };
            var isPlaced = !isOff && isWanted && Place(item, canvas, isSameView);
            if (isPlaced && !(item.Home.Y > lowest && StepAside(item, i, canvas.ScaleFactor)))
                item.CrowdedAt = Clock.UnscaledNow;
            var isShown = isPlaced && Clock.UnscaledNow - item.CrowdedAt > PlatesInFront.FreeSeconds;
            if (item.SceneObject.Active != isShown)
                item.SceneObject.Active = isShown;
            if (isShown)
                item.Animate();
            else
                item.SeenAt = null;
        }
        var under = FindItem(InputState.MousePosition);
        TellName(under is null || InterfaceRay.FindFirst(InputState.MousePosition).Graphic is UXInteractionSurface ? under : null);
        UpdateEnabled();
    }

    protected override void OnDisable() => TellName(null);

    /// <summary>
    /// Moves an icon away from plates, and from the icons that were placed before it. False when there is no free place nearby.
    /// </summary>
    /// <param name="pixels">The number of pixels in a unit.</param>
    private bool StepAside(UIEntityIconItem item, int index, float pixels)
    {
        var size = ((RectTransform)item.Transform).Rect.Width;
        var (place, way) = (item.Home, 0f);
        for (var i = 0; i < MostSteps; i++)
        {
            if (_plates.FindFreePlace(place, size) is not { } free || (way += Vector2.Distance(free, place)) > size)
                return false;
            place = free;
            if (FindTouching(place, size, index) is not { } other)
                break;
            // The icon is moved sideways, so that the target of the other icon stays in sight.
            var (apart, rise) = (size + PlatesInFront.Gap, place.Y - other.Y);
            place.X = other.X + MathF.Sqrt(apart * apart - rise * rise) * (place.X > other.X ? 1 : -1);
        }
        // The icon moves by whole pixels, because its rim and its disc would be rounded to different ones.
        if (Vector2.Distance(place, item.Transform.LocalPosition.AsVector2()) * pixels >= 1)
            item.Transform.LocalPosition = new Vector3(MathF.Round(place.X * pixels), MathF.Round(place.Y * pixels), 0) / pixels;
        return true;
    }

    private Vector2? FindTouching(Vector2 place, float size, int index)
    {
        for (var i = _activeInstances.Count - 1; i > index; i--)
            if (_activeInstances[i] is { SceneObject.IsLive: true, Transform.LocalPosition: var other } && Vector2.Distance(other.AsVector2(), place) < size)
                return other.AsVector2();
        return null;
    }

    /// <summary>Shows a tooltip for the icon under the pointer: the mission that it marks, or else the object below it.</summary>
    private void TellName(UIEntityIconItem? item)
    {
        // A free slot has no name to show.
        var name = item is null ? null : (object?)World?.MissionSystemV2?.FindPointingAt(item.Target)
            ?? (item.Target.Component is ESlotBase ? null : item.Target.Component);
        if (ReferenceEquals(item, _hovered) && ReferenceEquals(name, _named))
            return;
        if (_named is not null)
            PlayUI?.ToggleToolTip(_named, null, false);
        _hovered = item;
        _named = name;
        if (_named is not null)
            PlayUI?.ToggleToolTip(_named, item!.Transform, true);
    }

    /// <summary>Finds the place of an icon on the screen. False when its target lies behind the camera.</summary>
    private bool Place(UIEntityIconItem item, Canvas canvas, bool isSameView)
    {
        if (item.Target.TryGetWorldPosition() is not { } position)
            return false;
        var place = position + item.Offset;
        if (isSameView && item.SeenAt == place)
            return true;
        var screen = _view.Camera.WorldToScreen(place);
        if (screen.Z <= 0 || item.Transform.Parent is not RectTransform parent || !canvas.ScreenToLocal(parent, screen.AsVector2(), out var local))
            return false;
        item.Home = local;
        item.SeenAt = place;
        return true;
    }

    /// <summary>Destroys an icon. It is not used again, because its owner may still hold it.</summary>
    private void Drop(int index)
    {
        var item = _activeInstances[index];
        _activeInstances.RemoveAt(index);
        if (item.IsAlive())
            item.SceneObject.Destroy();
    }

    private void UpdateEnabled() => Enabled = _activeInstances.Count > 0;
}
