namespace Kelmora.Bases;

/// <summary>Chooses building kinds for a menu.</summary>
[StandIn]
public class BuildingFilter : Asset;
