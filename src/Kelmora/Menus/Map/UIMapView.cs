using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Menus;

/// <summary>
/// The map: the part of the land that the player knows, seen from above, with tabs for the bases, missions and journals.
/// </summary>
public sealed partial class UIMapView : UIPlayComponent, ICameraProvider
{
    /// <summary>Fades the whole map.</summary>
    public CanvasGroup? Group;

    public UIMiniMap? Map;

    /// <summary>
    /// The texts with counts: lit and all bases ("BCur", "BTot"), found and all journals ("LCur", "LTot"), and completed missions
    /// ("MDone").
    /// </summary>
    public DynamicText DynamicText = new();

    /// <summary>The panel with the tabs, which slides in and out.</summary>
    public RectTransform? ControlsPanel;

    /// <summary>The light of the map, which is on while the map is open.</summary>
    public PageLight? Light;

    public UITab? BasesTab;
    public UIMapMissions? MissionsTab;
    public UITab? JournalsTab;
    public BusyReference? Busy;
    public UISegmentItem? SegmentTemplate;

    /// <summary>The view to return to when the map closes. The HUD sets it.</summary>
    [NotAuthored] public UIPlay.ViewModes PreviousView;

    private TimedEvent _active;

    public bool IsActive => _active.IsSet;
    public float TimeSinceActive => _active.TimeSinceEvent;

    /// <summary>Drawn above all other views of the game.</summary>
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
        // While the map fades out, clicks already go to what lies below.
        Group?.BlocksHits = isActive;
        // The tab that is open now will be open the next time, with no other tab to go back to.
        if (BasesTab?.Manager is { Active: { } tab } lists)
        {
            lists.Entry = tab;
            tab.PreviousPage = null;
        }
        if (isActive)
            _validArea = FindKnownArea();
    }

    /// <summary>Updates the notifications of all tabs, even while the map is closed.</summary>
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
