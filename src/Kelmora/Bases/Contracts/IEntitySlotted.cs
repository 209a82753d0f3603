namespace Kelmora.Bases;

/// <summary>Stands for a slot of its own.</summary>
public interface IEntitySlotted
{
    ESlotBase? GetSlot();
}
