namespace Kelmora.Engine.Particles;

/// <summary>Particles that come all at once, some seconds after the start.</summary>
public readonly record struct ParticleBurst(float Time, int Least, int Most)
{
    public ParticleBurst(int count) : this(0, count, count) { }
}
