using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>
/// The row of a base in the map view. A base that was never lit doesn't show its name, but the next one to light shows what leads
/// to it.
/// </summary>
public sealed class UISegmentItem : Component, IUIItem<BaseSegment>
{
    /// <summary>The texts "Name" and "Visit".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Graphic? Background;
    public ColourSet? BackgroundColours;
    public Button? VisitButton;
    public ButtonColoured? VisitButtonColours;

    /// <summary>The text that tells why a dark base can't be lit yet.</summary>
    internal const string TurnNote = "The base before it comes first.";

    private const string NoWay = "-";

    private MissionV2? _mission;
    private string _missionText = "";

    public BaseSegment Item { get; private set; } = null!;
    public UIMapView? MapView { get; private set; }

    public void Initialise(BaseSegment segment)
    {
        Item = segment;
        SceneObject.Active = true;
        Show();
    }

    public void Visit() => UIPlay.Instance?.BeginViewSegment(Item);

    /// <summary>Called when the player clicks the row.</summary>
    public void Select()
    {
        if (Item.IsActivated)
            Visit();
        else if (GetWay() == NoWay)
            UIPlay.Instance?.ShowRefusal(TurnNote, Transform);
    }

    protected override void OnCreate() => MapView = GetAbove<UIMapView>();

    protected override void OnFrame() => Show();

    private void Show()
    {
        if (!Item.IsAlive())
            return;
        var isEnabled = Item.IsActivated;
        DynamicText.SetDynamic("Name", isEnabled ? Item.Configuration.Name ?? "" : GetWay());
        DynamicText.SetDynamic("Visit", isEnabled ? "View" : "Locked");
        DynamicText.Push();
        if (Icon is not null)
        {
            Icon.Sprite = Item.Configuration.Icon;
            Icon.Enabled = isEnabled;
        }
        if (Background is not null && BackgroundColours is not null)
            Background.Color = BackgroundColours.GetColor(true, isEnabled);
        if (VisitButton is not null)
        {
            VisitButton.Interactable = isEnabled;
            // The disabled button leaves clicks to the row, which tells why the base can't be visited.
            VisitButton.Enabled = isEnabled;
        }
        VisitButtonColours?.SetState(true, isEnabled);
    }

    private string GetWay()
    {
        if (Item.World is not { } world || world.BaseSegmentSystem?.NextToWake != Item)
            return NoWay;
        var missions = world.MissionSystemV2?.ActiveMissions;
        for (var i = 0; i < missions?.Count; i++)
            if (missions[i] is { Mission: { IsHidden: false } leading } instance && leading.LeadsTo == Item && instance.GetIsActive())
            {
                if (_mission != leading)
                {
                    _mission = leading;
                    _missionText = $"Next: mission {leading.Display.Name}";
                }
                return _missionText;
            }
        return Item.Configuration.Way is { Length: > 0 } way ? way : NoWay;
    }
}
