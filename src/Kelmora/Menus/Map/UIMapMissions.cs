using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>
/// The tab of the map with the missions that the squad can take. All of them count as seen when the player leaves the tab.
/// </summary>
public sealed class UIMapMissions : UIMapViewTab
{
    public UIMissionsList? MissionsSelector;

    public UIMissionsMissionItem? GetItem(MissionInstanceV2 instance) => MissionsSelector?.GetItem(instance);

    public override int GetNotificationCount() => MissionsSelector?.GetNotifyingMissions() ?? 0;

    public override void BGUpdate()
    {
        SetEnabled(MissionsSelector?.HasValidItems() == true);
        base.BGUpdate();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MissionsSelector?.ClearNotifyingMissions();
        ClearNotification();
    }
}
