using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Bases;

// The entities in the base, from the nearest to its middle to the farthest.
public sealed partial class BaseSegment
{
    public MonoEntity.Collection<EFence> Fences { get; } = [];
    public MonoEntity.Collection<EBuilding> Structures { get; } = [];
    public MonoEntity.Collection<ESlotBase> Slots { get; } = [];
    public MonoEntity.Collection<ESoldier> StationedSoldiers { get; } = [];

    /// <summary>Raised with a building, and true when it came or false when it left.</summary>
    public event Action<EBuilding, bool>? OnStructureRegistered;

    public void RegisterFence(EFence fence, bool enable)
    {
        Register(Fences, fence, enable);
        UpdateState();
    }

    public void RegisterSlot(ESlotBase slot, bool enable)
    {
        Slots.NotifyListeners(slot, enable);
        Register(Slots, slot, enable);
        UpdateState();
    }

    public void RegisterBuilding(EBuilding building, bool enable)
    {
        // The building has to be told the mode of the base before the base checks its turrets.
        using var hold = HoldState();
        if (enable)
        {
            Register(Structures, building, true);
            if (IsPowered)
                building.NotifyPowered(this, true);
            building.NotifyBaseMode(Modes.None, Mode);
            OnStructureRegistered.Each(listener => listener(building, true));
        }
        else
        {
            OnStructureRegistered.Each(listener => listener(building, false));
            building.NotifyBaseMode(Mode, Modes.None);
            if (IsPowered)
                building.NotifyPowered(this, false);
            Register(Structures, building, false);
        }
        UpdateState();
    }

    public void RegisterStationed(ESoldier soldier, bool enable) => StationedSoldiers.AddRemove(soldier, enable);

    /// <summary>Adds a listener for slots, which is told at once of the slots that are there.</summary>
    public void RegisterListener(IEntityListener<ESlotBase> slotListener, bool enable)
    {
        (Slots.Listeners ??= []).AddRemove(slotListener, enable);
        foreach (var slot in Slots.ToArray())
            slotListener.RegisterEntity(slot, enable);
    }

    private void Register<T>(MonoEntity.Collection<T> entities, T entity, bool enable) where T : MonoEntity
    {
        if (!enable)
        {
            entities.Remove(entity);
            return;
        }
        var distance = Vector3.DistanceSquared(entity.Position, Position);
        var index = 0;
        while (index < entities.Count && Vector3.DistanceSquared(entities[index].Position, Position) <= distance)
            index++;
        entities.Insert(index, entity);
    }
}
