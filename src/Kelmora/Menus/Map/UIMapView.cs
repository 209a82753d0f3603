using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The land from above, with lists of what is in it.</summary>
[StandIn]
public class UIMapView : UIPlayComponent
{
    public UITab? BasesTab;
    public UIMapViewTab? MissionsTab;

    /// <summary>Where closing leads; the HUD sets it.</summary>
    [NotAuthored] public UIPlay.ViewModes PreviousView;

    public bool IsActive { get; protected set; }

    public virtual void SetActive(bool active) => IsActive = active;
    public virtual void BGUpdate() { }
    public virtual UITab? GetNotifyingTab() => null;
    public virtual bool GetHasNotifications() => GetNotifyingTab() is not null;
}
