namespace Kelmora;

public sealed partial class TaskQueueSystem
{
    public enum TaskTypes
    {
        None = 0,
        Build = 1,
        Attack = 2,
        Move = 4,
    }

    /// <summary>A task, with the target or the place for it.</summary>
    public record struct TaskQueueItem(TaskTypes Type, int TargetId, Vector3 TargetLocation);
}
