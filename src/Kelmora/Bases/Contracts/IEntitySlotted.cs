namespace Kelmora.Bases;

/// <summary>An entity that has a slot of its own, and is used as that slot.</summary>
public interface IEntitySlotted
{
    ESlotBase? GetSlot();
}
