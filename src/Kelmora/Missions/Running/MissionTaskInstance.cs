namespace Kelmora.Missions;

/// <summary>One task of a running mission.</summary>
/// <param name="TaskId">The index of the task.</param>
public readonly record struct MissionTaskInstance(MissionInstanceV2? Instance, int TaskId)
{
    [MemberNotNullWhen(true, nameof(Instance))]
    public bool IsValid => Instance is not null;

    public MissionV2.DisplayData Display => IsValid ? Instance.Mission.TaskDisplays[TaskId].Display : new();
    public bool IsComplete => IsValid && Instance.GetIsTaskComplete(TaskId);
}
