namespace Kelmora.Rendering;

/// <summary>Markers on the ground.</summary>
[StandIn]
public class InstancedReticle : Component;
