/*
 * Tracks missions that were registered while the map was closed and shows an icon as long as there
 * are any. The world's mission system reports missions to FollowMission, which updates the set;
 * ToggleOpen empties it when the map opens. Both then call ShowIcon, which derives the icon from
 * the set's count alone.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>Shows and hides a small map. The button has an icon while there are new missions on the map.</summary>
public sealed class UIMiniMapMenu : UIPlayComponent
{
    public SceneObject? Map;
    public Image? NotificationIcon;

    private readonly HashSet<MissionInstanceV2> _notificationItems = [];
    private TimedEvent _open;

    public event Action<bool>? OnNavigate;

    public bool IsOpen => _open.IsSet;
    public float TimeSinceOpen => _open.TimeSinceEvent;

    public void ToggleOpen()
    {
        // The state changes first, because the lines below, and listeners that read IsOpen, need
        // the new value.
        _open.Set(!IsOpen);
        if (Map is not null)
            Map.Active = IsOpen;
        OnNavigate?.Invoke(IsOpen);
        if (IsOpen)
            _notificationItems.Clear();
        ShowIcon();
    }

    protected override void OnCreate()
    {
        ShowIcon();
        RegisterOnWorld(FollowWorld, true);
    }

    protected override void OnDestroy() => RegisterOnWorld(FollowWorld, false);

    private void FollowWorld(World world, bool enable) => world.MissionSystemV2?.RegisterOnMissionRegistered(FollowMission, enable);

    private void FollowMission(MissionInstanceV2 instance, bool enable)
    {
        // Missions that aren't marked as notified never reach the set, so they can't light the
        // icon.
        if (!instance.IsValid || !instance.Mission.IsNotified)
            return;
        // A mission that appears on the open map counts as seen.
        if (enable && !IsOpen)
            _notificationItems.Add(instance);
        else
            _notificationItems.Remove(instance);
        ShowIcon();
    }

    private void ShowIcon()
    {
        if (NotificationIcon is not null)
            NotificationIcon.SceneObject.Active = _notificationItems.Count > 0;
    }
}
