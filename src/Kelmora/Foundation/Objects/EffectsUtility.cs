using Kelmora.Engine.Particles;

namespace Kelmora.Foundation;

public static class EffectsUtility
{
    /// <summary>A point where the system might emit next, in its own space.</summary>
    public static Vector3 GenerateLocalInstancePosition(IParticleSystem system) => system.Shape.Pick();
}
