using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The row of a base in the map view. One that was never reached keeps its name to itself.</summary>
public sealed class UISegmentItem : Component, IUIItem<BaseSegment>
{
    /// <summary>Shows "Name" and "Visit".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Graphic? Background;
    public ColourSet? BackgroundColours;
    public Button? VisitButton;
    public ButtonColoured? VisitButtonColours;

    public BaseSegment Item { get; private set; } = null!;
    public UIMapView? MapView { get; private set; }

    public void Initialise(BaseSegment segment)
    {
        Item = segment;
        SceneObject.Active = true;
        Show();
    }

    public void Visit() => UIPlay.Instance?.BeginViewSegment(Item);

    protected override void OnCreate() => MapView = GetAbove<UIMapView>();

    protected override void OnFrame() => Show();

    private void Show()
    {
        if (!Item.IsAlive())
            return;
        var isEnabled = Item.IsActivated;
        DynamicText.SetDynamic("Name", isEnabled ? Item.Configuration.Name ?? "" : "-");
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
            VisitButton.Interactable = isEnabled;
        VisitButtonColours?.SetState(true, isEnabled);
    }
}
