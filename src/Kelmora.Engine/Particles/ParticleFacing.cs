namespace Kelmora.Engine.Particles;

/// <summary>
/// How particles are turned: towards the camera, flat on the ground, along their movement, or tumbling freely.
/// </summary>
public enum ParticleFacing { Camera, Ground, Way, Free }
