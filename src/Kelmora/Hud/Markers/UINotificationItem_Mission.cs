using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>What the squad is about while the player looks at a base, and as "Cue" what comes next, or that it waits for his word.</summary>
public sealed class UINotificationItem_Mission : UINotificationItem
{
    protected override void OnAfterFrame()
    {
        if (Item is not MissionInstanceV2 { IsValid: true } mission)
            return;
        var isWaiting = mission.GetStatus() == MissionInstanceV2.Statuses.Manual && mission.ActiveSquad is { Soldiers: [{ Task: null }, ..] };
        DynamicText.SetDynamic("Cue", isWaiting ? "Waits for you" : UIMissionSquad.GetNextTask(mission));
        DynamicText.Push();
    }
}
