/*
 * Keeps one label for each hero that the MPNPC system reports as active, and moves the labels over
 * the heroes' heads. A pass first matches the dictionary of labels to the reported heroes, then
 * places the labels one by one. Placing relies on state prepared just before it: the emptied list
 * of rectangles taken in this frame, and the updated plates.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Shows the names of other players' heroes over their heads.</summary>
[FrameOrder(FrameOrders.Overlays)]
public class UIHeroNames : UIPlayComponent
{
    private const float Height = 2;
    private const float Gap = 2;

    /// <summary>The distance between a name's text and the edge of its plate.</summary>
    private const float Edge = 8;

    public UIHeroNameItem? ItemTemplate;

    private readonly Dictionary<EMPNPC, UIHeroNameItem> _instances = [];
    private readonly HashSet<EMPNPC> _invalidItems = [];
    private readonly List<Rect> _placed = [];
    private readonly PlatesInFront _plates;

    public UIHeroNames() => _plates = new(this);

    protected override void OnFirstFrame() => ItemTemplate?.SceneObject.Active = false;

    protected override void OnAfterFrame()
    {
        if (World?.MPNPCSystem is not { SceneObject.IsLive: true, Enabled: true } system || ItemTemplate is null)
            return;
        _invalidItems.Clear();
        foreach (var (hero, _) in _instances)
            _invalidItems.Add(hero);
        using (var heroes = new StaticList<EMPNPC>())
        {
            system.GetActiveHeroes(heroes.Items);
            // A known hero is struck off the set, so only those no longer reported stay in it. The
            // second check covers a hero listed twice: he is no longer in the set by then, and
            // adding him again would throw.
            foreach (var hero in heroes.Items)
                if (!_invalidItems.Remove(hero) && !_instances.ContainsKey(hero))
                    AddLabel(hero, ItemTemplate);
        }
        foreach (var hero in _invalidItems)
        {
            _instances[hero].SceneObject.Destroy();
            _instances.Remove(hero);
        }
        // Rectangles left from the last frame would push names above places that are now empty.
        _placed.Clear();
        if (_instances.Count == 0 || CameraManager.FindMainCamera() is not { } camera || Canvas is not { } canvas)
            return;
        _plates.Update();
        foreach (var (hero, label) in _instances)
            Place(label, camera.WorldToScreen(hero.Position + Vector3.UnitY * Height), canvas);
    }

    private void AddLabel(EMPNPC hero, UIHeroNameItem template)
    {
        var label = template.Instantiate(template.Transform.Parent, enable: true);
        label.Initialise(this, hero);
        _instances.Add(hero, label);
    }

    private void Place(UIHeroNameItem label, Vector3 screen, Canvas canvas)
    {
        // Names are hidden behind the camera, in films, and until the map has faded, because they would overlap there.
        var isShown = screen.Z > 0 && PlayUI is not { ViewMode: UIPlay.ViewModes.Cinematic }
            && PlayUI?.MapView?.GetObjectNoLoad() is not { IsLive: true };
        if (isShown && label.Transform.Parent is RectTransform parent && canvas.ScreenPointToLocalPointInRectangle(parent, screen.AsVector2(), out var local))
        {
            label.Transform.LocalPosition = new(local, 0);
            // A name that a plate or the edge of the screen would cut off is hidden.
            var hasRoom = label.TxtName is not { } text || Stack(label, text.RectTransform, parent).Expand(Edge) is var name
                && parent.Rect.Contains(name.Min) && parent.Rect.Contains(name.Max) && !_plates.Overlap(name);
            if (!hasRoom)
                label.CrowdedAt = Clock.UnscaledNow;
            // A crowded name returns only after FreeSeconds without crowding, so it doesn't
            // flicker. A new label isn't delayed, because its CrowdedAt starts at the lowest
            // value.
            isShown = Clock.UnscaledNow - label.CrowdedAt > PlatesInFront.FreeSeconds;
        }
        label.SceneObject.Active = isShown;
    }

    /// <summary>Moves a name above those that lie in its place already.</summary>
    private Rect Stack(UIHeroNameItem label, RectTransform text, RectTransform screen)
    {
        var name = text.RectIn(screen);
        foreach (var other in _placed)
            if (other.Overlaps(name))
            {
                // If the other name ends at 120 and this one starts at 110, the shift is 120 + 2 -
                // 110 = 12, so it then starts at 122.
                label.Transform.LocalPosition += new Vector3(0, other.YMax + Gap - name.YMin, 0);
                name = text.RectIn(screen);
            }
        // Kept even if the caller then hides the name, so later names still avoid this place.
        _placed.Add(name);
        return name;
    }
}
