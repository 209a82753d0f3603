using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The missions that the squad can take, in the map view. Whoever leaves the list has seen them all.</summary>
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
