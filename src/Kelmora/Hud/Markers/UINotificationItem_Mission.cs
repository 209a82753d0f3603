using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>What the squad is about while the player looks at a base, and as "Cue" what comes next, or that it waits for his word.</summary>
public sealed class UINotificationItem_Mission : UINotificationItem
{
    /// <summary>Something is left to do, but its squad stands or lies somewhere, or falls back, and nobody has told it what to do, or leads it by hand any more.</summary>
    internal static bool IsWaiting(MissionInstanceV2 mission) =>
        mission.Mission.DoneAt is null && mission.GetStatus() == MissionInstanceV2.Statuses.Manual && mission.FindNextTask() != -1
        && mission.ActiveSquad is { Soldiers: [{ Task: null or TaskTwinStick or Squad.TaskFallBack or { State: Task.States.Cancelled } } hero, ..] } squad
        // Who lies there has heard it, and comes after the others.
        && !(hero.IsDead && squad.Tasks is [not (TaskTwinStick or Squad.TaskFallBack), ..]);

    /// <summary>
    /// Whoever looks after the squad from there sends it on, too. Who fell back had good reasons: from elsewhere he sees them before he
    /// sends them into it again.
    /// </summary>
    internal static bool IsSentOn(MissionInstanceV2 mission, UIPlay hud, UIPlay.ViewModes from) => from == UIPlay.ViewModes.Explore
        ? IsWaiting(mission) || ReferenceEquals(hud.ActiveSquad ?? hud.World?.Squad, mission.ActiveSquad)
        : IsWaiting(mission) && mission.ActiveSquad is not { HasFallenBack: true };

    protected override void OnAfterFrame()
    {
        if (Item is not MissionInstanceV2 { IsValid: true } mission)
            return;
        DynamicText.SetDynamic("Cue", !IsWaiting(mission) ? UIMissionSquad.GetNextTask(mission) : World?.BattleSystem?.FindBattleWithNoResult() is not null ? "First the wave"
            : mission.ActiveSquad is { HasFallenBack: true } ? "Fell back, waits for you" : "Waits for you");
        DynamicText.Push();
    }
}
