namespace Kelmora.Bases;

/// <summary>Has to be built before it counts.</summary>
[StandIn]
public class EStructure : MonoEntity
{
    public StructureConstruction Construction { get; } = new();
}
