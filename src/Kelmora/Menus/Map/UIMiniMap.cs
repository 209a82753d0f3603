using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>
/// An image over the land whose picture and icons lie on what the camera shows below them. A press anywhere on it goes to the
/// nearest icon, or asks what lies there.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class UIMiniMap : UIPlayComponent, IPointerDownHandler
{
    /// <summary>How near to the middle of an icon counts as close to it, in heights of the icon.</summary>
    private const float CloseSizes = 2;

    private static readonly PropertyId XForm = "_XForm";
    private static readonly PropertyId XTrans = "_XTrans";

    /// <summary>Where the camera of the map view shows what the player knows.</summary>
    public RectTransform? Map;

    public RawImage? MinimapImage;

    /// <summary>Chooses which missions have icons.</summary>
    public UIMissionsList? Missions;

    public UIMapItem? SquadTemplate;
    public UIMapItem? BaseTemplate;
    public UIMapItem? LoreTemplate;
    public UIMapItem? MissionTemplate;
    public UIMapItem? VehicleTemplate;

    /// <summary>Turns and stretches with the view.</summary>
    public bool MatchCameraOrientation;

    /// <summary>
    /// How many units of land a small map shows from its lower to its upper edge, around what the view looks at. 0 is for an
    /// image that lies over the land itself.
    /// </summary>
    public float Range;

    /// <summary>Buttons lie over the foot of the image, so high. Whoever looks for himself or for a mission sees it above them, and never cut off.</summary>
    public float CoveredHeight;

    /// <summary>The kinds of icons that stand out; none leaves all alike.</summary>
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

    /// <summary>The middle of the image on the ground.</summary>
    public Vector2 MapCentre { get; set; }

    /// <summary>How far the image's height reaches on the ground, across and up.</summary>
    public Vector2 MapSize { get; private set; } = new(50);

    /// <summary>What lies on the ground one image height further right, and one further up.</summary>
    public Vector4 MapXForm { get; private set; } = new(1, 0, 0, 1);

    /// <summary>Takes a place on the ground to the image: its middle is at (0.5, 0.5), its height is 1.</summary>
    public Vector2 TransformPosition(float x, float z)
    {
        var (m, d) = (MapXForm, new Vector2(x, z) - MapCentre);
        var det = m.X * m.W - m.Y * m.Z;
        return new((d.X * m.W - d.Y * m.Z) / det + 0.5f, (d.Y * m.X - d.X * m.Y) / det + 0.5f);
    }

    public void SelectItem(UIMapItem icon)
    {
        // A mission's flag leads nowhere by itself, and may hide the base it stands in.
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
        // A dark base has no icon, and asks for its name all the more.
        var nearest = FindDarkBase(e.Position) is null ? FindNearest(e.Position) : null;
        if (_activeItem.IsAlive() && !ReferenceEquals(_activeItem, nearest))
            _activeItem.OnPointerExit(e);
        _activeItem = nearest;
        if (nearest is null)
            return;
        nearest.OnPointerEnter(e);
        e.PressTarget = nearest.SceneObject;
        // The click goes there as well, but nobody means what lies elsewhere.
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
