namespace Kelmora.Bases;

/// <summary>Where soldiers recover.</summary>
[StandIn]
public class EBuildingMedCentre : EBuilding;
