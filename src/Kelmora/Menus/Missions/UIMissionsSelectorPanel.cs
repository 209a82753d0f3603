using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>A list of missions beside the button that opened it. It closes when the player clicks anything else.</summary>
public class UIMissionsSelectorPanel : UIMissionsList, IFoldOut
{
    private const float Duration = 0.1f;

    private static readonly Easing.EStateful<Easing.EOut<Easing.EPower>> Growing = Easing.StatefulPowerOut(Duration);
    private static readonly Easing.EStateful<Easing.EPower> Shrinking = Easing.StatefulPowerIn(Duration);

    public RectTransform? RT_ExploreButton;

    private TimedEvent<RectTransform> _source;

    public RectTransform? Source => _source.Value;
    public bool IsShowing => Source is not null;

    private RectTransform Rect => (RectTransform)Transform;

    public virtual void BeginShowing(RectTransform anchor)
    {
        if (Rect.Parent is not RectTransform parent)
            return;
        Rect.Pivot = Rect.Pivot with { Y = anchor.PointTo(parent, default).Y >= 0 ? 1 : 0 };
        SceneObject.Active = true;
        _source.Set(anchor);
        UpdateItems();
        PlaceBeside(anchor, parent);
        if (PointerSystem.Current is { } pointers)
            pointers.Selected = SceneObject;
        Transform.LocalScale = new(0.1f);
    }

    public virtual void Hide() => _source.Clear();

    public bool FoldAway()
    {
        if (!IsShowing)
            return false;
        Hide();
        return true;
    }

    public new void BeginExplore()
    {
        base.BeginExplore();
        Hide();
    }

    protected override void OnFirstFrame()
    {
        if (!IsShowing)
            SceneObject.Active = false;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (Source is { } anchor && !(anchor.IsAlive() && PointerSystem.Current is { } pointers
            && (pointers.IsSelectedWithin(anchor.SceneObject) || pointers.IsSelectedWithin(SceneObject))))
            Hide();
        var isBase = PlayUI is { ViewMode: UIPlay.ViewModes.Base };
        // The list closes when the last reward was taken, because it would be empty.
        if (IsShowing && !isBase && Items.Count == 0)
            Hide();
        // Rows appear and disappear while the list is open, so it is placed again in each frame.
        if (Source is { } shown && Rect.Parent is RectTransform parent)
            PlaceBeside(shown, parent);
        var scale = Transform.LocalScale.X;
        Transform.LocalScale = new(scale + ((IsShowing ? 1 : 0) - scale) * (IsShowing ? Growing.Evaluate(_source) : Shrinking.Evaluate(_source)));
        // Scrolls to the first mission, which matters most. This is repeated while the list opens, because the rows are still
        // moving into place.
        if (IsShowing && _source.TimeSinceEvent < 2 * Duration)
            UICommandPanel.ShowListsFromTheirBeginning(SceneObject);
        if (RT_ExploreButton is not null)
            RT_ExploreButton.SceneObject.Active = isBase;
        ClearNotifyingMissions();
        if (!IsShowing && _source.TimeSinceEvent >= Duration)
            SceneObject.Active = false;
    }

    /// <summary>Puts the list below or above the anchor, so that it lies within the parent.</summary>
    private void PlaceBeside(RectTransform anchor, RectTransform parent)
    {
        var button = anchor.Rect;
        var place = anchor.PointTo(parent, new(button.XMin, Rect.Pivot.Y == 1 ? button.YMin : button.YMax, 0));
        var (room, own) = (parent.Rect, Rect.Rect);
        Rect.LocalPosition = new(
            MathF.Max(MathF.Min(place.X, room.XMax - own.XMax), room.XMin - own.XMin),
            MathF.Max(MathF.Min(place.Y, room.YMax - own.YMax), room.YMin - own.YMin), 0);
    }
}
