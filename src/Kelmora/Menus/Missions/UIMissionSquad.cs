using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The mission that the squad is on, and what comes next in it.</summary>
public class UIMissionSquad : UIMissionsMissionItem
{
    public void CancelMission() => Item?.ActiveSquad?.SetMission(null, forceChange: true);

    /// <summary>Shows it as "NTask", too.</summary>
    protected override void OnAfterFrame()
    {
        if (Item is { IsValid: true } item)
            DynamicText.SetDynamic("NTask", GetNextTask(item));
        base.OnAfterFrame();
    }

    internal static string GetNextTask(MissionInstanceV2 item)
    {
        for (var task = 0; task < item.Mission.TaskDisplays.Length && !item.GetIsComplete(); task++)
            if (!item.GetIsTaskComplete(task))
                return item.Mission.TaskDisplays[task].Display.Name;
        return "Complete";
    }
}
