using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The player steers by hand: the sticks say where to go and whom to shoot.</summary>
[StandIn]
public class TaskTwinStick : Task
{
    private static readonly RunValue<TaskTwinStick> Shared = new(static () => new());

    /// <summary>The squad's own.</summary>
    public static TaskTwinStick Instance => Shared.Value;
}
