namespace Kelmora.Bases;

/// <summary>An entity that has to be built before it works.</summary>
public interface IEntityConstructable
{
    StructureConstruction Construction { get; }
}
