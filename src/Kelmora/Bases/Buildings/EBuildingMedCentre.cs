namespace Kelmora.Bases;

/// <summary>Where soldiers recover sooner.</summary>
[StandIn]
public partial class EBuildingMedCentre : EBuilding;
