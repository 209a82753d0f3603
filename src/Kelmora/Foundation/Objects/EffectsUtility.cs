using Kelmora.Engine.Particles;

namespace Kelmora.Foundation;

public static class EffectsUtility
{
    /// <summary>A random point at which the system could emit a particle, in the system's own space.</summary>
    public static Vector3 GenerateLocalInstancePosition(IParticleSystem system) => system.Shape.Pick();
}
