using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Shows the name of the base or squad in view, and opens a list of the others: the squad and every lit base.</summary>
public sealed class UIViewSelectList : Component, IFoldOut
{
    /// <summary>The texts "Name" and "Income".</summary>
    public DynamicText DynamicText = new();

    public UIViewSelectItem? ItemPrefab;

    /// <summary>Shown while the player views a base. <see cref="SquadView"/> is shown while he views the squad.</summary>
    public SceneObject? BaseView;
    public SceneObject? SquadView;

    public Button? BtnPrev;
    public Button? BtnNext;
    public Button? BtnExplore;
    public SceneObject? ListTransform;

    private readonly List<Component> _source = [];
    private UIItemBinding<Component, UIViewSelectItem>? _items;
    private Component? _relevantComponent;

    public bool IsVisible => ListTransform is { Active: true };

    private static UIPlay? PlayUI => UIPlay.Instance;
    private static IReadOnlyList<BaseSegment> ActiveSegments => PlayUI?.World?.BaseSegmentSystem?.ActiveSegments ?? [];

    public bool GetIsVisible() => IsVisible;
    public void Toggle() => SetVisible(!IsVisible);

    public bool FoldAway()
    {
        if (!IsVisible)
            return false;
        SetVisible(false);
        return true;
    }

    public void SetVisible(bool enable)
    {
        if (ListTransform is null)
            return;
        ListTransform.Active = enable;
        if (!enable)
        {
            UpdateButtons();
            return;
        }
        // A panel at the foot of the screen would cover the lower rows of the list.
        PlayUI?.CommandUI?.GetObjectNoLoad()?.CloseCommandPanel();
        if (ItemPrefab is not null)
            _items ??= new(ItemPrefab);
        _source.Clear();
        if (PlayUI?.World?.Squad is { } squad)
            _source.Add(squad);
        _source.AddRange(ActiveSegments);
        _items?.UpdateWithSource(_source);
        if (PointerSystem.Current is { } pointers)
            pointers.Selected = ListTransform;
    }

    public void DeltaItem(int delta)
    {
        if (GetDeltaItem(delta) is BaseSegment segment)
            PlayUI?.BeginViewSegment(segment);
        else if (GetDeltaItem(delta) is Squad squad)
            PlayUI?.BeginViewSquad(squad);
    }

    /// <summary>
    /// The item that lies so many places further in the list of the squad and all lit bases; null beyond its ends.
    /// </summary>
    public Component? GetDeltaItem(int delta)
    {
        var segments = ActiveSegments;
        var place = -1;
        for (var i = 0; i < segments.Count; i++)
            if (ReferenceEquals(segments[i], _relevantComponent))
                place = i;
        if (_relevantComponent is BaseSegment && delta != 0 && segments.Count < 2)
            return null;
        place += delta;
        return place == -1 ? PlayUI?.ActiveSquad : place >= 0 && place < segments.Count ? segments[place] : null;
    }

    public void BeginSquadSelect()
    {
        if ((PlayUI?.ActiveSquad ?? PlayUI?.Play?.Squad) is { } squad)
            PlayUI!.BeginViewSquad(squad);
    }

    internal static string GetNameOf(Component? item) => item switch
    {
        BaseSegment segment => segment.Configuration.Name ?? "",
        Squad squad => squad.Name,
        _ => "-none-",
    };

    protected override void OnFirstFrame()
    {
        Follow(null);
        PlayUI?.RegisterOnActiveChanged(Follow, true);
    }

    protected override void OnDestroy() => PlayUI?.RegisterOnActiveChanged(Follow, false);

    protected override void OnFrame()
    {
        if (_relevantComponent is BaseSegment segment)
        {
            DynamicText.SetDynamic("Income", segment.GetIncomePerMinute().Amount, NumberFormat.Clicker);
            DynamicText.Push();
        }
        // A click on its own button is left to that button, which closes the list as well.
        if (IsVisible && PointerSystem.Current?.IsSelectedWithin(SceneObject) == false)
            SetVisible(false);
    }

    private void Follow(Component? viewed)
    {
        _relevantComponent = viewed;
        if (BaseView is not null)
            BaseView.Active = viewed is BaseSegment;
        if (SquadView is not null)
            SquadView.Active = viewed is Squad;
        DynamicText.SetDynamic("Name", GetNameOf(viewed));
        DynamicText.Push();
        UpdateButtons();
    }

    private void UpdateButtons()
    {
        var here = GetDeltaItem(0);
        var (previous, next) = (GetDeltaItem(-1), GetDeltaItem(1));
        var hasPrevious = previous is not null && !ReferenceEquals(previous, here);
        Show(BtnPrev, hasPrevious);
        Show(BtnExplore, !(BtnPrev is not null && hasPrevious) && PlayUI is { ViewMode: UIPlay.ViewModes.Base });
        Show(BtnNext, next is not null && !ReferenceEquals(next, here));
    }

    private static void Show(Button? button, bool isShown)
    {
        if (button is not null)
            button.SceneObject.Active = isShown;
    }
}
