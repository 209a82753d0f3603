using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Writes over the heads of other players' heroes who they are.</summary>
[FrameOrder(FrameOrders.Overlays)]
public class UIHeroNames : UIPlayComponent
{
    private const float Height = 2;
    private const float Gap = 2;

    /// <summary>Of the plate beyond its text.</summary>
    private const float Edge = 8;

    public UIHeroNameItem? ItemTemplate;

    private readonly Dictionary<EMPNPC, UIHeroNameItem> instances = [];
    private readonly HashSet<EMPNPC> invalidItems = [];
    private readonly List<Rect> placed = [];

    protected override void OnFirstFrame() => ItemTemplate?.SceneObject.Active = false;

    protected override void OnAfterFrame()
    {
        if (World?.MPNPCSystem is not { SceneObject.IsLive: true, Enabled: true } system || ItemTemplate is null)
            return;
        invalidItems.Clear();
        foreach (var (hero, _) in instances)
            invalidItems.Add(hero);
        using (var heroes = new StaticList<EMPNPC>())
        {
            system.GetActiveHeroes(heroes.Items);
            foreach (var hero in heroes.Items)
                if (!invalidItems.Remove(hero) && !instances.ContainsKey(hero))
                    AddLabel(hero, ItemTemplate);
        }
        foreach (var hero in invalidItems)
        {
            instances[hero].SceneObject.Destroy();
            instances.Remove(hero);
        }
        placed.Clear();
        if (instances.Count > 0 && CameraManager.FindMainCamera() is { } camera && Canvas is { } canvas)
            foreach (var (hero, label) in instances)
                Place(label, camera.WorldToScreen(hero.Position + Vector3.UnitY * Height), canvas);
    }

    private void AddLabel(EMPNPC hero, UIHeroNameItem template)
    {
        var label = template.Instantiate(template.Transform.Parent, enable: true);
        label.Initialise(this, hero);
        instances.Add(hero, label);
    }

    private void Place(UIHeroNameItem label, Vector3 screen, Canvas canvas)
    {
        // Who is behind the camera has no place on the screen; on a map they would lie over each other, and stories have no names.
        var isShown = screen.Z > 0 && PlayUI is not { ViewMode: UIPlay.ViewModes.Map or UIPlay.ViewModes.Cinematic };
        if (isShown && label.Transform.Parent is RectTransform parent && canvas.ScreenPointToLocalPointInRectangle(parent, screen.AsVector2(), out var local))
        {
            label.Transform.LocalPosition = new(local, 0);
            if (label.TxtName is { } text && Stack(label, text.RectTransform, parent) is var name && Pace.IsDue(label))
                label.IsFree = IsFree(name.Expand(Edge), parent);
            isShown = label.IsFree;
        }
        label.SceneObject.Active = isShown;
    }

    /// <summary>Who stand together have their names one above the other.</summary>
    private Rect Stack(UIHeroNameItem label, RectTransform text, RectTransform screen)
    {
        var name = text.RectIn(screen);
        foreach (var other in placed)
            if (other.Overlaps(name))
            {
                label.Transform.LocalPosition += new Vector3(0, other.YMax + Gap - name.YMin, 0);
                name = text.RectIn(screen);
            }
        placed.Add(name);
        return name;
    }

    /// <summary>All of the name is on the screen, and nothing over it: half a name beside a plate is worse than none.</summary>
    private bool IsFree(Rect name, RectTransform screen)
    {
        if (!screen.Rect.Contains(name.Min) || !screen.Rect.Contains(name.Max))
            return false;
        for (var at = Transform; at.Parent is { } above; at = above)
            for (var i = at.SiblingIndex + 1; i < above.ChildCount; i++)
                if (Covers(above[i], name, screen))
                    return false;
        return true;
    }

    /// <summary>Whether a plate or a button lies there. What fills the screen only dims it.</summary>
    private static bool Covers(Transform at, Rect name, RectTransform screen)
    {
        if (!at.SceneObject.IsLive)
            return false;
        if (at is RectTransform rect && at.SceneObject.Get<Graphic>() is { IsLive: true, IsHitTarget: true, Color.A: > 0 } and not UIHitSurface
            && rect.RectIn(screen) is var place && place.Width < screen.Rect.Width && place.Overlaps(name))
            return true;
        for (var i = 0; i < at.ChildCount; i++)
            if (Covers(at[i], name, screen))
                return true;
        return false;
    }
}
