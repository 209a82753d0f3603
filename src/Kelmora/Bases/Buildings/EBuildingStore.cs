namespace Kelmora.Bases;

/// <summary>A building that sells.</summary>
[StandIn]
public class EBuildingStore : EBuilding;
