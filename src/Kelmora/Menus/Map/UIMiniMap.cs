using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>
/// An image with a map of the land and icons. The large map lies exactly over the land that the camera shows. A click selects the
/// nearest icon, or tells what lies there.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class UIMiniMap : UIPlayComponent, IPointerDownHandler
{
    /// <summary>A click within this distance of an icon's middle is meant for the icon, in heights of the icon.</summary>
    private const float CloseSizes = 2;

    private static readonly PropertyId XForm = "_XForm";
    private static readonly PropertyId XTrans = "_XTrans";

    /// <summary>The window in which the camera of the map view shows the known land.</summary>
    public RectTransform? Map;

    public RawImage? MinimapImage;

    /// <summary>The list that chooses which missions have icons.</summary>
    public UIMissionsList? Missions;

    public UIMapItem? SquadTemplate;
    public UIMapItem? BaseTemplate;
    public UIMapItem? LoreTemplate;
    public UIMapItem? MissionTemplate;
    public UIMapItem? VehicleTemplate;

    /// <summary>True when the map turns and stretches with the camera.</summary>
    public bool MatchCameraOrientation;

    /// <summary>
    /// The height of the land that a small map shows, in metres, around the place that the camera looks at. 0 for the large map,
    /// which lies over the land itself.
    /// </summary>
    public float Range;

    /// <summary>
    /// The height of the buttons over the foot of the image. The icons of the squad and of missions stay above them.
    /// </summary>
    public float CoveredHeight;

    /// <summary>The kinds of icons that are drawn larger; none to draw all alike.</summary>
    [NotAuthored] public Kinds Highlight;

    private UIMapItem? _activeItem;

    [Flags]
    public enum Kinds
    {
        None = 0,
        Squad = 1,
        Base = 2,
        Mission = 4,
        Lore = 8,
    }

    /// <summary>The place on the ground in the middle of the image.</summary>
    public Vector2 MapCentre { get; set; }

    /// <summary>The size on the ground of one image height, across and up.</summary>
    public Vector2 MapSize { get; private set; } = new(50);

    /// <summary>The offset on the ground for one image height to the right (X, Y), and for one up (Z, W).</summary>
    public Vector4 MapXForm { get; private set; } = new(1, 0, 0, 1);

    /// <summary>Turns a place on the ground into one on the image, whose middle is (0.5, 0.5) and whose height is 1.</summary>
    public Vector2 TransformPosition(float x, float z)
    {
        var (m, d) = (MapXForm, new Vector2(x, z) - MapCentre);
        var det = m.X * m.W - m.Y * m.Z;
        return new((d.X * m.W - d.Y * m.Z) / det + 0.5f, (d.Y * m.X - d.X * m.Y) / det + 0.5f);
    }

    public void SelectItem(UIMapItem icon)
    {
        // An icon of a mission has no view of its own, so a base below it is shown instead.
        if (icon.Item is not (EBaseActivator or ESoldier))
            icon = FindBaseUnder(icon) ?? icon;
        if (icon.Item is EBaseActivator { Segment: { } segment })
            PlayUI?.BeginViewSegment(segment);
        else if (icon.Item is ESoldier { Squad: { } seen } && Range > 0 && PlayUI?.GetIsViewing(seen) == true)
            PlayUI.SetViewMode(UIPlay.ViewModes.Map);
        else if (icon.Item is ESoldier { Squad: { } squad })
            PlayUI?.BeginViewSquad(squad);
        else
            PlayUI?.ShowToolAlert(GetName(icon.Item), icon.Transform);
    }

    public void OnPointerDown(PointerEvent e)
    {
        // In a dark base, which has no icon, a click must not select a distant icon.
        var nearest = FindDarkBase(e.Position) is null ? FindNearest(e.Position) : null;
        if (_activeItem.IsAlive() && !ReferenceEquals(_activeItem, nearest))
            _activeItem.OnPointerExit(e);
        _activeItem = nearest;
        if (nearest is null)
            return;
        nearest.OnPointerEnter(e);
        e.PressTarget = nearest.SceneObject;
        // A click far from the nearest icon is handled by the map itself.
        e.ClickTarget = IsClose(nearest, e.Position) ? nearest.SceneObject : SceneObject;
        nearest.OnPointerDown(e);
    }

    protected override void OnCreate()
    {
        if (MinimapImage is { Material: { } shared })
            MinimapImage.Material = new Material(shared);
    }

    protected override void OnAfterFrame()
    {
        if (Play is null || CameraManager.FindMainCamera() is not { } camera || Canvas is not { } canvas || MinimapImage is not { } image)
            return;
        if (Range > 0)
            ShowAround(camera);
        else
            UpdateTransform(camera, canvas.Outermost.RectTransform, image.RectTransform);
        var aspect = image.RectTransform.Rect is { Height: > 0 } rect ? rect.Width / rect.Height : 1;
        image.TexRect = new(0.5f - aspect / 2, 0, aspect, 1);
        UpdateIcons(image);
        if (image.Material is not { } material)
            return;
        material.SetVector(XForm, MapXForm);
        material.SetVector(XTrans, new(MapCentre, MapSize.X, MapSize.Y));
    }

    private bool IsClose(UIMapItem icon, Vector2 screen) => Canvas?.ScreenRect(icon.RectTransform) is { } area
        && Vector2.Distance(area.Center, screen) < CloseSizes * area.Height;

    private UIMapItem? FindBaseUnder(UIMapItem cover)
    {
        if (Canvas is not { } canvas)
            return null;
        var place = canvas.ScreenRect(cover.RectTransform).Center;
        foreach (var icon in Icons)
            if (icon.Item is EBaseActivator && canvas.ScreenRect(icon.RectTransform).Contains(place))
                return icon;
        return null;
    }

    private UIMapItem? FindNearest(Vector2 screen)
    {
        UIMapItem? nearest = null;
        var best = float.MaxValue;
        foreach (var icon in Icons)
        {
            if (Canvas?.LocalToScreen(icon.RectTransform, icon.RectTransform.Rect.Center) is not { } place)
                continue;
            var distance = Vector2.DistanceSquared(place, screen);
            if (distance < best)
                (nearest, best) = (icon, distance);
        }
        return nearest;
    }
}
