using Kelmora.Engine.Particles;
using Kelmora.Store;

namespace Kelmora.Rendering;

/// <summary>Everything that flashes, bursts and floats.</summary>
[StandIn]
public class Effects : Component
{
    public HealthbarMesh? HealthBars;

    public virtual void Initialise() { }

    /// <summary>Plays a burst once.</summary>
    public virtual void SpawnParticleAt(ParticleSystem? template, Vector3 position, int layer = 0) { }

    /// <summary>A floating amount of money.</summary>
    public virtual void CreateIncomeDisplay(Vector3 position, ResourceSet income) { }

    /// <summary>Icons that fly from the source to the counter. Gives the seconds until they arrive, and over which.</summary>
    public virtual (float Delay, float Duration) DisplayDeliver(ResourceSet income, Transform? source, float delay) => (delay, 0);
}
