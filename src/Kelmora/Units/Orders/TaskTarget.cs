using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>What a unit aims at, where it walks and at which slot it works, each with the time since when.</summary>
public struct TaskTarget : IEquatable<TaskTarget>
{
    public static readonly TaskTarget None = default;

    public TimedEvent<GenericTarget> Target;
    public TimedEvent<Vector3> Location;
    public TimedEvent<ESlotBase> Slot;

    public void SetTarget(GenericTarget target)
    {
        // A target that was destroyed also equals None, but is still set.
        if (target == GenericTarget.None && Target.IsSet)
            Target.Clear();
        else if (target != (Target.IsSet ? Target.Value : GenericTarget.None))
            Target.Set(target);
    }

    /// <summary>Sets one zombie as the target; the id of no zombie clears the target.</summary>
    public void SetTarget(ZSystem zombies, uint zombieId) => SetTarget(GenericTarget.FromZombieId(zombies, zombieId));

    /// <summary>Sets the place to walk to. The world's origin cannot be one: it stands for no place.</summary>
    public void SetLocation(Vector3 location)
    {
        if (Location.Value != location)
            Location.Set(location);
    }

    public void ClearLocation()
    {
        if (Location.IsSet)
            Location.Clear();
    }

    public void SetSlot(ESlotBase? slot)
    {
        if (ReferenceEquals(slot, Slot.IsSet ? Slot.Value : null))
            return;
        if (slot is null)
            Slot.Clear();
        else
            Slot.Set(slot);
    }

    public void Clear()
    {
        if (Target.IsSet)
            Target.Clear();
        ClearLocation();
        if (Slot.IsSet)
            Slot.Clear();
    }

    public readonly bool Equals(TaskTarget other) =>
        Target.Value == other.Target.Value && Location.Value == other.Location.Value && ReferenceEquals(Slot.Value, other.Slot.Value);

    public override readonly bool Equals(object? obj) => obj is TaskTarget other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(Target.Value, Location.Value);
}
