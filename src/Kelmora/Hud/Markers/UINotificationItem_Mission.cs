using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>What the squad is about while the player looks at a base, and as "Cue" what comes next, or that it waits for his word.</summary>
public sealed class UINotificationItem_Mission : UINotificationItem
{
    protected override void OnAfterFrame()
    {
        if (Item is not MissionInstanceV2 { IsValid: true, ActiveSquad: { } squad } mission)
            return;
        // While a clock runs, nothing waits.
        var wait = PlayUI is { TimerUI.IsLive: true } ? null : squad.HasFallenBack ? "Fell back, waits for you" : IsWaiting(mission, squad)
            ? "Waits for you" : null;
        DynamicText.SetDynamic("Cue", wait ?? UIMissionSquad.GetNextTask(mission));
        DynamicText.Push();
    }

    /// <summary>Whether something is left to do, but nobody is at anything.</summary>
    private static bool IsWaiting(MissionInstanceV2 mission, Squad squad) =>
        mission.Mission.DoneAt is null && mission.GetStatus() == MissionInstanceV2.Statuses.Manual && mission.FindNextTask() != -1 && squad.IsIdle;
}
