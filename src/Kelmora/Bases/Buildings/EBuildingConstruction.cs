namespace Kelmora.Bases;

/// <summary>Stands where a building is being built.</summary>
[StandIn]
public class EBuildingConstruction : EBuilding;
