namespace Kelmora.Engine.Particles;

/// <summary>One run of a particle system, started by <see cref="ParticleSystem.Play"/>.</summary>
internal struct ParticleRun
{
    public float Age;

    /// <summary>The fraction of a particle that is left over, because only whole ones can be emitted.</summary>
    public float Rest;
    public int BurstsDone;

    /// <summary>
    /// The place where the run goes on after the system was played again elsewhere; null while it follows the system.
    /// </summary>
    public Matrix? Left;
}
