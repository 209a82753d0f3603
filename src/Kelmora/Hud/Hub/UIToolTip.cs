using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>A card that describes an item. It lies above the item's control, or below where there is no room above.</summary>
public sealed partial class UIToolTip : UIPlayComponent
{
    public const float ShowRate = 10;

    /// <summary>The texts "Name", "Description", "Cost" and "Supply".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The displays of the item's price, each for one currency.</summary>
    public UIResourceDisplay[] CostItems = [];

    public CanvasGroup? Group;
    public Image? Icon;

    private Transform? _area;
    private Transform? _home;
    private RectTransform? _list;
    private Sprite? _plainIcon;
    private ToolTipData _shown;

    public object? Item { get; private set; }

    /// <summary>Shows the card for an item beside an area; null hides the card.</summary>
    public void ShowFor(object? item, Transform? area)
    {
        Item = item;
        _area = area;
        PointerSystem.Current?.Explained = area?.SceneObject;
        _list = (area?.SceneObject.GetAbove<ScrollView>()?.Transform ?? area?.Parent?.SceneObject.Get<VerticalLayout>()?.Transform) as RectTransform;
        SceneObject.Active = item is not null;
        if (item is null)
            return;
        Transform.Parent?.JoinPageOf(area, ref _home);
        if (Group is not null)
            Group.Alpha = 0;
        Fill(GetToolTipData(item));
        Follow();
    }

    protected override void OnAfterFrame()
    {
        if (Group is not null)
            Group.Alpha = Scalar.MoveTowards(Group.Alpha, 1, ShowRate * Clock.UnscaledFrameTime);
        // The data can change while the card is shown, for example the price after a purchase.
        if (Pace.IsDue(this) && GetToolTipData(Item) is var data && data != _shown)
            Fill(data);
        Follow();
    }

    /// <summary>Keeps the card beside its area, which may be on a panel that slides, or in a list that scrolls.</summary>
    private void Follow()
    {
        if (_area?.SceneObject.IsLive == true)
            PlaceBeside(_area);
    }

    private void Fill(in ToolTipData data)
    {
        _shown = data;
        if (Icon is not null)
        {
            _plainIcon ??= Icon.Sprite;
            Icon.Sprite = data.Icon ?? _plainIcon;
        }
        DynamicText.SetDynamic("Name", data.Name ?? "");
        DynamicText.SetDynamic("Description", data.Description ?? "");
        DynamicText.SetDynamic("Cost", data.Cost);
        DynamicText.SetDynamic("Supply", data.Supply);
        foreach (var display in CostItems)
        {
            display.SceneObject.Active = !data.Cost.IsNone || !data.Supply.IsNone;
            if (ReferenceEquals(display.Currency, data.Cost.Currency))
                display.ConfigureAsStatic(data.Cost, UIResourceDisplay.Types.Cost);
            else if (ReferenceEquals(display.Currency, data.Supply.Currency))
                display.ConfigureAsStatic(data.Supply, UIResourceDisplay.Types.Cost);
            else
                display.ConfigureAsStatic(0, UIResourceDisplay.Types.Disabled, display.Currency);
        }
        DynamicText.Push();
    }

    /// <summary>
    /// Places the card above the middle of the area, or below where there is no room above, and never over the edge of the
    /// parent. For a row in a list, the card lies above the whole list where there is room, so that it doesn't cover the row
    /// above.
    /// </summary>
    private void PlaceBeside(Transform area)
    {
        var point = area is RectTransform { Rect: var rect } ? area.PointToWorld(new(rect.Center.X, rect.YMax, 0)) : area.Position;
        if (Transform is not RectTransform { Rect: var card } || Transform.Parent is not RectTransform { Rect: var frame } parent)
        {
            Transform.Position = point;
            return;
        }
        var local = parent.PointToLocal(point);
        var (min, max) = (frame.Min - card.Min, frame.Max - card.Max);
        if (_list.IsAlive() && parent.PointToLocal(_list.PointToWorld(new(_list.Rect.Center.X, _list.Rect.YMax, 0))).Y is var edge && edge <= max.Y)
            local.Y = MathF.Max(local.Y, edge);
        if (local.Y > max.Y && area is RectTransform { Rect: var covered })
        {
            var under = parent.PointToLocal(area.PointToWorld(new(covered.Center.X, covered.YMin, 0))).Y - card.Max.Y;
            if (under >= min.Y)
                local.Y = under;
        }
        // A card larger than its frame keeps its lower left corner in it.
        var place = Vector2.Max(Vector2.Min(local.AsVector2(), max), min);
        if (FindSpeaker()?.RectIn(parent) is { } speech && speech.Overlaps(new(place.X + card.X, place.Y + card.Y, card.Width, card.Height)))
            place.Y = speech.YMax - card.Y;
        Transform.LocalPosition = new(place, local.Z);
    }

    /// <summary>The plate of the character who speaks. The card is moved above that, because the plate would cover it.</summary>
    private RectTransform? FindSpeaker() =>
        PlayUI?.DialogueUI?.GetObjectNoLoad()?.DefaultNPCTemplate?.DimPanel?.ActiveTemplate is { SceneObject.IsLive: true } speaker
            ? (RectTransform)speaker.Transform : null;
}
