namespace Kelmora.Bases;

/// <summary>A list of building kinds.</summary>
[StandIn]
public class BuildingCollection : Asset;
