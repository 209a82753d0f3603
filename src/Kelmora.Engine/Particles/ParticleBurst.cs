namespace Kelmora.Engine.Particles;

/// <summary>A number of particles that appear all at once, some seconds after the start of a run.</summary>
public readonly record struct ParticleBurst(float Time, int Least, int Most)
{
    public ParticleBurst(int count) : this(0, count, count) { }
}
