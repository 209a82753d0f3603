namespace Kelmora.Bases;

/// <summary>Where soldiers recover.</summary>
public class EBuildingMedCentre : EBuilding;
