/*
 * Rewrites a mission's name, next task and icon after each frame, so progress shows without any
 * event from the mission.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The row of one mission.</summary>
[StandIn]
public class UIMissionsMissionItem : Component
{
    /// <summary>Shows "Name", and as "State" what is to be done next.</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    public virtual MissionInstanceV2? Item { get; protected set; }

    public virtual void Initialise(MissionInstanceV2? item) => Item = item;

    protected override void OnAfterFrame()
    {
        // Without a valid mission the row keeps its last texts and icon.
        if (Item is not { IsValid: true } item)
            return;
        DynamicText.SetDynamic("Name", item.Mission.Display.Name);
        DynamicText.SetDynamic("State", GetNextTask(item));
        DynamicText.Push();
        if (Icon is not null && item.Mission.Display.Icon is { } sprite)
            Icon.Sprite = sprite;
    }

    private static string GetNextTask(MissionInstanceV2 item)
    {
        // The order of TaskDisplays decides: with the first of three tasks complete, the second is
        // named. When none is left, or the mission has no tasks, the description stands in.
        for (var task = 0; task < item.Mission.TaskDisplays.Length; task++)
            if (!item.GetIsTaskComplete(task))
                return item.Mission.TaskDisplays[task].Display.Name;
        return item.Mission.Display.Description;
    }
}
