namespace Kelmora.Engine.Particles;

/// <summary>A system that emits where particles of another one begin or end.</summary>
public sealed class SubEmitter
{
    public ParticleSystem? System;
    public bool AtEnd = true;
    public int Count = 1;
}
