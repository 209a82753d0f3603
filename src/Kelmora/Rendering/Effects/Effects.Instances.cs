using Kelmora.Engine.Particles;

namespace Kelmora.Rendering;

partial class Effects
{
    /// <summary>An instance and how it was taken.</summary>
    /// <param name="IsSingleton">Shared: handed out for a frame, and never switched off.</param>
    public readonly record struct SystemInstance(ParticleSystem? Instance, bool IsSingleton);

    /// <summary>The idle instances of one template.</summary>
    public sealed class SystemInstancePool
    {
        /// <summary>The shared instance while nobody has it.</summary>
        public ParticleSystem? Singleton;

        public List<SystemInstance>? Instances;
    }

    /// <summary>A shared instance that goes back at the end of a frame.</summary>
    public readonly record struct SystemInstanceReturn(ParticleSystem Template, SystemInstance Instance, float ReturnTime);

    /// <summary>The places that emit one template's particles.</summary>
    public sealed class EmitterCollection
    {
        /// <summary>Whole copies, each below its source.</summary>
        public readonly List<ParticleSystem> Emitters = [];

        /// <summary>Places for which one shared system emits.</summary>
        public readonly List<Transform> Points = [];
    }

    public enum EmissionModes
    {
        /// <summary>One shared system emits single particles at the source.</summary>
        Simple = 0,

        /// <summary>The source gets a copy of the whole system.</summary>
        FullSystem = 1,
    }
}
