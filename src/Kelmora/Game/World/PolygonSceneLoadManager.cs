namespace Kelmora;

/// <summary>Brings in the scenes of the regions that the player comes near.</summary>
[StandIn]
public class PolygonSceneLoadManager : Component;
