using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Menus;

/// <summary>The land from above, as far as the player knows it, with lists of the bases, missions and journals in it.</summary>
public sealed partial class UIMapView : UIPlayComponent, ICameraProvider
{
    /// <summary>Fades all of it.</summary>
    public CanvasGroup? Group;

    public UIMiniMap? Map;

    /// <summary>Shows the numbers of lit and of all bases ("BCur", "BTot"), of found and of all journals ("LCur", "LTot"), and of completed missions ("MDone").</summary>
    public DynamicText DynamicText = new();

    /// <summary>Holds the lists, and slides.</summary>
    public RectTransform? ControlsPanel;

    /// <summary>Comes and goes with the view.</summary>
    public PageLight? Light;

    public UITab? BasesTab;
    public UIMapMissions? MissionsTab;
    public UITab? JournalsTab;
    public BusyReference? Busy;
    public UISegmentItem? SegmentTemplate;

    /// <summary>Where closing leads; the HUD sets it.</summary>
    [NotAuthored] public UIPlay.ViewModes PreviousView;

    private TimedEvent _active;

    public bool IsActive => _active.IsSet;
    public float TimeSinceActive => _active.TimeSinceEvent;

    /// <summary>Above all views of the game.</summary>
    public float Depth => 10;

    public void SetActive(bool isActive)
    {
        if (!_active.SetChecked(isActive))
            return;
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.PushPopCamera(this, isActive, GlideOver(FindViewedGround()));
        if (isActive)
            SceneObject.Active = true;
        Light?.Enabled = isActive;
        // While it fades, the next click is for what lies below.
        Group?.BlocksHits = isActive;
        // The list that is open now is there the next time, and nothing lies behind it.
        if (BasesTab?.Manager is { Active: { } tab } lists)
        {
            lists.Entry = tab;
            tab.PreviousPage = null;
        }
        if (isActive)
            _validArea = FindKnownArea();
    }

    /// <summary>News are counted also while the map is shut.</summary>
    public void BGUpdate()
    {
        BasesTab?.BGUpdate();
        MissionsTab?.BGUpdate();
        JournalsTab?.BGUpdate();
    }

    public UITab? GetNotifyingTab() =>
        BasesTab?.GetHasNotifications() == true ? BasesTab
        : MissionsTab?.GetHasNotifications() == true ? MissionsTab
        : JournalsTab?.GetHasNotifications() == true ? JournalsTab
        : null;

    public bool GetHasNotifications() => GetNotifyingTab() is not null;

    public void CloseMap() => PlayUI?.SetViewMode(PreviousView);
}
