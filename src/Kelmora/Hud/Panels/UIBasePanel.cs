using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>The panel over a base in view: its name, its buttons, and a mark on the slot to build in.</summary>
public sealed partial class UIBasePanel : UIPlayComponent
{
    private const float SlideDuration = 0.3f;
    private const float LeastResize = 150;
    private const float ResizeRate = 60;

    // An open panel tilts the camera, which moves the picture up by this many pixels.
    private const float Bow = 72;

    private static readonly Easing.EFromTo<Easing.EOut<Easing.EPower>> SlideIn = Easing.PowerOut(SlideDuration).WithFromTo(1, 0);

    /// <summary>The texts "Level", "Name" and "Income".</summary>
    public DynamicText DynamicText = new();

    public Sprite? BaseLevelUpIcon;

    /// <summary>The button that opens the list of missions beside it.</summary>
    public RectTransform? MissionsButton;

    public RectTransform? BottomBar;
    public UIMissionsSelectorPanel? MissionsPanel;

    /// <summary>Shown while a finished mission waits for its reward to be taken.</summary>
    public SceneObject? MissionComplete;
    public UIBaseExitIcons? ExitButtons;

    /// <summary>The part of the screen that no panel covers.</summary>
    public RectTransform? SafeArea;

    /// <summary>An area that ends above the panel of the selected entity.</summary>
    public RectTransform? SafeAreaResized;

    public UIBarButtons? BarButtons;

    private TimedEvent _activation;

    public event Action<BaseSegment, bool>? OnBaseSegment;

    public BaseSegment? Segment { get; private set; }

    /// <summary>True when the squad is inside this base, so that it can leave by the exits.</summary>
    public bool HoldsSquad => Play?.Squad?.Leader is { Container: EBaseActivator beacon } && ReferenceEquals(beacon.Segment, Segment);

    /// <summary>Adds a callback for the base that is shown. It is called at once for the present one.</summary>
    public void RegisterOnBaseSegment(Action<BaseSegment, bool> callback, bool enable)
    {
        if (enable)
            OnBaseSegment += callback;
        else
            OnBaseSegment -= callback;
        if (Segment is { } segment)
            callback(segment, enable);
    }

    public void SetBaseSegment(BaseSegment? segment)
    {
        if (Segment is { } old)
        {
            old.OnLevelChanged -= CelebrateLevel;
            OnBaseSegment.Each(listener => listener(old, false));
        }
        ReleaseIcons();
        Segment = segment;
        if (segment is not null)
            OnBaseSegment.Each(listener => listener(segment, true));
        FindSlots();
        if (segment is not null)
            segment.OnLevelChanged += CelebrateLevel;
        ShowValues();
        ChooseSlot();
        UpdateIcons();
        if (ExitButtons is not null)
            ExitButtons.SetActive(false);
    }

    public void LeaveBase() => PlayUI?.SetViewMode(UIPlay.ViewModes.Explore);

    /// <summary>Selects the beacon, which opens the panel of the base. A second click ends the selection.</summary>
    public void OpenLevel()
    {
        if (Segment is { Activators: [var activator, ..] })
            World?.Selection?.ToggleEntity(activator);
    }

    /// <summary>
    /// Opens the list of missions. When the squad is on a mission, shows the squad instead, unless a reward waits in the list.
    /// </summary>
    public void ToggleMissions()
    {
        var isBusy = (PlayUI?.ActiveSquad ?? Play?.Squad)?.Mission is { Mission.DoneAt: null } && World?.MissionSystemV2?.GetHasClaimableMissions() != true;
        if (isBusy)
            PlayUI?.SetViewMode(UIPlay.ViewModes.Explore);
        if (MissionsPanel is null)
            return;
        if (MissionsPanel.IsShowing)
            MissionsPanel.Hide();
        else if (!isBusy && MissionsButton is not null)
        {
            // The panel of the selected entity would cover the list.
            PlayUI?.CloseCommandPanel();
            MissionsPanel.BeginShowing(MissionsButton);
        }
    }

    /// <summary>Shows the exits of the base. When the squad is outside already, shows the squad.</summary>
    public void ToggleExitButtons()
    {
        if (!HoldsSquad && Play?.Squad is { } squad)
            PlayUI?.BeginViewSquad(squad);
        else if (ExitButtons is not null)
            ExitButtons.SetActive(!ExitButtons.IsActive);
    }

    protected override void OnEnable()
    {
        _activation.Set();
        _hasToldOfOutside = false;
    }

    protected override void OnAfterFrame()
    {
        AnswerKeys();
        if (Pace.IsDue(this))
        {
            ShowValues();
            ChooseSlot();
            MissionComplete?.Active = World?.MissionSystemV2?.GetHasClaimableMissions() == true;
        }
        UpdateIcons();
        ExitButtons?.UpdateButtonState();
        if (SafeAreaResized is not null)
        {
            var covered = (PlayUI?.CommandUI?.GetObjectNoLoad()?.Active?.rectTransform.Size.Y ?? 0) - ((RectTransform)Transform).OffsetMin.Y;
            // Changes smoothly, because the camera of the base follows this area.
            var (height, goal) = (SafeAreaResized.OffsetMin.Y, MathF.Max(covered, LeastResize));
            if (height != goal)
                SafeAreaResized.OffsetMin = new(0, height = Easing.PowerEase(height, goal, 2, ResizeRate * Clock.FrameTime));
            SafeAreaResized.OffsetMax = new(0, -Bow * Scalar.Clamp01(height / LeastResize - 1));
        }
        if (BottomBar is not null && (BottomBar.Pivot.Y != 0 || _activation.TimeSinceEvent < SlideDuration))
            BottomBar.Pivot = BottomBar.Pivot with { Y = SlideIn.Evaluate(_activation.TimeSinceEvent) };
    }

    protected override void OnDestroy() => SetBaseSegment(null);

    private void ShowValues()
    {
        if (Segment is not { } segment)
            return;
        // Players see levels counted from 1.
        DynamicText.SetDynamic("Level", segment.Level + 1, NumberFormat.Clicker);
        DynamicText.SetDynamic("Name", segment.Configuration.Name ?? "");
        DynamicText.SetDynamic("Income", segment.GetIncomePerMinute().Amount, NumberFormat.Clicker);
        DynamicText.GetDynamic("Income").SetEnabledGO(segment.IsActivated);
        DynamicText.Push();
    }

    private void CelebrateLevel(BaseSegment segment, int old, int level)
    {
        if (old >= 0 && old != level)
            ShowLevel(segment, level).Forget();
    }

    /// <summary>
    /// Shows a notice for a new level of the base, but only while the player views that base, because the text doesn't name it.
    /// </summary>
    private async ValueTask ShowLevel(BaseSegment segment, int level)
    {
        if (PlayUI is { DLG_ItemInfoBoxRef: { } reference } hud && await reference is { } box && hud.IsAlive())
            hud.Run(box.ShowWhenFree($"Base Level {level + 1}", "This base has increased in power", BaseLevelUpIcon, () => hud.GetIsViewing(segment)));
    }
}
