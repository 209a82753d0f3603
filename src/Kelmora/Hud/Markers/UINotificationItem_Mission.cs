using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// The mission of the squad while the player views a base. The text "Cue" shows the next task, or that the squad waits for the
/// player.
/// </summary>
public sealed class UINotificationItem_Mission : UINotificationItem
{
    protected override void OnAfterFrame()
    {
        if (Item is not MissionInstanceV2 { IsValid: true, ActiveSquad: { } squad } mission)
            return;
        // A running timer means that the squad isn't waiting for the player.
        var wait = PlayUI is { TimerUI.IsLive: true } ? null : squad.HasFallenBack ? "Fell back, waits for you" : IsWaiting(mission, squad)
            ? "Waits for you" : null;
        DynamicText.SetDynamic("Cue", wait ?? UIMissionSquad.GetNextTask(mission));
        DynamicText.Push();
    }

    /// <summary>Whether the mission has a task left, but the squad has no order.</summary>
    private static bool IsWaiting(MissionInstanceV2 mission, Squad squad) =>
        mission.Mission.DoneAt is null && mission.GetStatus() == MissionInstanceV2.Statuses.Manual && mission.FindNextTask() != -1 && squad.IsIdle;
}
