namespace Kelmora.Bases;

/// <summary>Chooses building kinds for a menu.</summary>
public class BuildingFilter : Asset;
