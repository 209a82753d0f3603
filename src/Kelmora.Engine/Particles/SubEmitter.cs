namespace Kelmora.Engine.Particles;

/// <summary>Makes another particle system emit where particles of this one begin or end.</summary>
public sealed class SubEmitter
{
    public ParticleSystem? System;
    public bool AtEnd = true;
    public int Count = 1;
}
