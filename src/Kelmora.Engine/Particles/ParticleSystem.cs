using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Particles;

/// <summary>
/// Small flat shapes that fly, fall and fade, simulated in the world and drawn as one mesh. It does nothing until it is
/// played, or told to emit by hand.
/// </summary>
[StandIn]
public sealed class ParticleSystem : Component, IParticleSystem
{
    /// <summary>Seconds over which one run emits.</summary>
    public float Duration = 1;
    public bool IsLooping;
    public bool PlayOnEnable;
    public int MostParticles = 1000;

    /// <summary>Particles each second, and each unit that the system is moved; over the seconds of a run.</summary>
    public Spread RateOverTime;
    public Spread RateOverDistance;
    public List<ParticleBurst> Bursts = [];
    public List<SubEmitter> SubEmitters = [];

    public Spread LifeTime = 1;
    public Spread StartSpeed;
    public Spread StartSize = 1;
    public Color StartColor = Color.White;

    [Authored] public bool IsEmitting { get; set; } = true;

    [Authored] public EmissionShape Shape { get; set; }

    public bool IsPlaying => false;

    public int Count => 0;

    /// <summary>Begins a run of its own; particles of earlier ones live on.</summary>
    public void Play() { }

    /// <summary>Emits no more; the living go on.</summary>
    public void Stop() { }

    /// <summary>Emits one particle at a place in the world.</summary>
    public void Emit(Vector3 position, Vector3 velocity) { }
}
