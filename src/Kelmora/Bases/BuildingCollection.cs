namespace Kelmora.Bases;

/// <summary>A list of building kinds.</summary>
public class BuildingCollection : Asset;
