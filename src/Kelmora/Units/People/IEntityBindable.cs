using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>An entity that works at a slot.</summary>
public interface IEntityBindable
{
    ESlotBase? BoundSlot { get; }
}
