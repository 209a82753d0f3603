namespace Kelmora.Engine.Particles;

/// <summary>How particles lie: towards the camera, flat on the ground, along their way, or tumbling freely.</summary>
public enum ParticleFacing { Camera, Ground, Way, Free }
