namespace Kelmora.Bases;

/// <summary>A building that sells.</summary>
public class EBuildingStore : EBuilding;
