/*
 * Scores 1 for a unit while the slot is alive and either holds or accepts that unit, and 0 once
 * the order is cancelled.
 */
using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>The order to take a place in a slot.</summary>
public class TaskOccupy(ESlotBase? slot) : Task, ITaskLocation
{
    public ESlotBase? Slot { get; } = slot;

    public Vector3 Location => Slot.IsAlive() ? Slot.Position : default;
    public bool EnableCameraOffset => true;

    public override float GetTaskScore(MonoEntity? source)
    {
        if (!Slot.IsAlive() || State == States.Cancelled)
            return 0;
        // Contains is asked too, so an occupant keeps its score even where AcceptsEntity refuses.
        return source is not null && (Slot.Contains(source) || Slot.AcceptsEntity(source)) ? 1 : 0;
    }

    public override bool GetIsEclipsed(Task newer) =>
        base.GetIsEclipsed(newer) || newer is TaskOccupy other && ReferenceEquals(other.Slot, Slot);
}
