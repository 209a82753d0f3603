namespace Kelmora.Bases;

/// <summary>Has to be built before it counts.</summary>
public interface IEntityConstructable
{
    StructureConstruction Construction { get; }
}
