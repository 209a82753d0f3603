/*
 * Extends a mission row with one line that tells the player what to do next. The line is chosen
 * again in each frame: a squad that fell back comes first, then the sleepers left, then a goal
 * already reached, and last the next open task. It is set before the base method runs, because
 * that one pushes the texts.
 */
using Kelmora.Engine.Interface;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The mission that the squad is on, with its next task.</summary>
public class UIMissionSquad : UIMissionsMissionItem
{
    internal const string Unpaid = "Claim what it pays";

    private int _sleepersLeft;
    private string _countdown = "";

    public override void Initialise(MissionInstanceV2? item)
    {
        PointerSystem.Current?.Renew(SceneObject);
        base.Initialise(item);
    }

    public void CancelMission() => Item?.ActiveSquad?.SetMission(null, forceChange: true);

    /// <summary>Also sets the text "NTask", the next task.</summary>
    protected override void OnAfterFrame()
    {
        if (Item is { IsValid: true } item)
            DynamicText.SetDynamic("NTask", item.ActiveSquad is { HasFallenBack: true } ? "Fell back. Press to go on"
                : GetCountdown(item) ?? (item.ActiveSquad?.GetIsAtGoalOf(item) == true ? "Press what is marked there" : GetNextTask(item)));
        base.OnAfterFrame();
    }

    /// <summary>The number of sleepers left, as a text; null when there are none.</summary>
    private string? GetCountdown(MissionInstanceV2 item)
    {
        var left = item.CountSleepersLeft();
        // The text is built again only when the number changes, which spares a new string in each
        // frame.
        if (left != _sleepersLeft)
        {
            _sleepersLeft = left;
            _countdown = left == 1 ? "1 sleeper left" : $"{left} sleepers left";
        }
        return left > 0 ? _countdown : null;
    }

    internal static string GetNextTask(MissionInstanceV2 item)
    {
        // With no open task (-1), the mission reads as unpaid while its reward can be claimed, and
        // otherwise as complete.
        if (!item.GetIsComplete() && item.FindNextTask() is not -1 and var next)
            return item.Mission.TaskDisplays[next].Display.Name;
        return item.System?.GetMissionIsClaimable(item) == true ? Unpaid : "Complete";
    }
}
