namespace Kelmora.Engine.Particles;

/// <summary>How particles lie: towards the camera, flat on the ground, along their way, tumbling freely, or in the system's own plane.</summary>
public enum ParticleFacing { Camera, Ground, Way, Free, Plane }
