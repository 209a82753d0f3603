/*
 * Shows one task as a name and a picture, and passes a cancel back to the queue above it. The
 * queue holds the shared sprites, so the row looks it up on first use and keeps it. Initialise
 * must run before Item is read, since Item is null until then.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>One order of the squad in the list.</summary>
public sealed class UITaskQueueItem : Component, IUIItem<Task>
{
    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    private UITaskQueue? _queueUI;

    public UITaskQueue? QueueUI => _queueUI ??= GetAbove<UITaskQueue>();
    public Task Item { get; private set; } = null!;

    public void Initialise(Task item)
    {
        Item = item;
        SceneObject.Active = true;
        var (name, icon) = Describe(item);
        DynamicText.SetDynamic("Name", name);
        if (Icon is not null)
        {
            Icon.Sprite = icon;
            // Without a sprite the image is switched off, so a reused row doesn't keep showing a
            // picture.
            Icon.Enabled = icon is not null;
        }
        DynamicText.Push();
    }

    public void Cancel() => QueueUI?.CancelItem(this);

    /// <summary>
    /// The first matching arm wins, so a derived task type must stand before its base type. A
    /// mission brings its own name, and its own icon if it has one.
    /// </summary>
    private (string Name, Sprite? Icon) Describe(Task task) => task switch
    {
        TaskBuild => ("Build", QueueUI?.Sprite_Build),
        TaskOccupy => ("Occupy", QueueUI?.Sprite_Attack),
        TaskMove => ("Move", QueueUI?.Sprite_Move),
        TaskSoldierAttack => ("Attack", QueueUI?.Sprite_Attack),
        Squad.TaskMission { Mission.Mission.Display: var mission } => (mission.Name, mission.Icon ?? QueueUI?.Sprite_Mission),
        Squad.TaskReturnToBase => ("Walk home", QueueUI?.Sprite_Move),
        TaskFollow or TaskFollowSpline => ("Follow", QueueUI?.Sprite_Move),
        TaskTwinStick => ("By hand", QueueUI?.Sprite_Move),
        TaskSoldierQuicktimeMelee => ("Attack", QueueUI?.Sprite_Attack),
        _ => ("Unknown", null),
    };
}
