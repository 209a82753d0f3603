namespace Kelmora.Rendering;

/// <summary>Markers on the ground.</summary>
public class InstancedReticle : Component;
