namespace Kelmora.Engine.Particles;

/// <summary>One playing of a system: what it still has to emit, and from where.</summary>
internal struct ParticleRun
{
    public float Age;

    /// <summary>Whole particles are emitted; this much of one is left over.</summary>
    public float Rest;
    public int BurstsDone;

    /// <summary>The place, once the system was moved away to be played elsewhere.</summary>
    public Matrix? Left;
}
