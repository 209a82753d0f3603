using Kelmora.Engine.Particles;

namespace Kelmora.Rendering;

partial class Effects
{
    /// <summary>A particle system, and how it was taken from the pool.</summary>
    /// <param name="IsSingleton">True for a shared system, which is taken for one frame only and never switched off.</param>
    public readonly record struct SystemInstance(ParticleSystem? Instance, bool IsSingleton);

    /// <summary>The unused particle systems of one template.</summary>
    public sealed class SystemInstancePool
    {
        /// <summary>The shared system while it is not in use.</summary>
        public ParticleSystem? Singleton;

        public List<SystemInstance>? Instances;
    }

    /// <summary>A shared system that is returned at the end of a frame.</summary>
    public readonly record struct SystemInstanceReturn(ParticleSystem Template, SystemInstance Instance, float ReturnTime);

    /// <summary>The places that emit the particles of one template.</summary>
    public sealed class EmitterCollection
    {
        /// <summary>Copies of the whole system, each below its source.</summary>
        public readonly List<ParticleSystem> Emitters = [];

        /// <summary>The places for which one shared system emits particles.</summary>
        public readonly List<Transform> Points = [];
    }

    public enum EmissionModes
    {
        /// <summary>A shared system emits single particles at the source.</summary>
        Simple = 0,

        /// <summary>The source has its own copy of the whole system.</summary>
        FullSystem = 1,
    }
}
