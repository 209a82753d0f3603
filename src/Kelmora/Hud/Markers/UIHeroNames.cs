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

    public UIHeroNameItem? ItemTemplate;

    /// <summary>Where plates lie over the land: half a name beside one is worse than none.</summary>
    public RectTransform[] Plates = [];

    /// <summary>Plates that come and go, and columns of such.</summary>
    public RectTransform[] PassingPlates = [];
    public RectTransform[] Columns = [];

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
            isShown = label.TxtName is not { } text || IsFree(Stack(label, text.RectTransform, parent), parent);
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

    /// <summary>All of the name is on the screen, and nothing over it.</summary>
    private bool IsFree(Rect name, RectTransform screen)
    {
        if (!screen.Rect.Contains(name.Min) || !screen.Rect.Contains(name.Max))
            return false;
        foreach (var plate in Plates)
            if (plate.RectIn(screen).Overlaps(name))
                return false;
        foreach (var plate in PassingPlates)
            if (plate.SceneObject.IsLive && plate.RectIn(screen).Overlaps(name))
                return false;
        foreach (var column in Columns)
            for (var i = 0; i < column.ChildCount; i++)
                if (column[i] is RectTransform { SceneObject.IsLive: true } row && row.RectIn(screen).Overlaps(name))
                    return false;
        return true;
    }
}
