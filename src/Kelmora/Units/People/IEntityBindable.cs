using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>Works at a slot.</summary>
public interface IEntityBindable
{
    ESlotBase? BoundSlot { get; }
}
