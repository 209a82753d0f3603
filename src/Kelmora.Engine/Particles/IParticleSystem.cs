namespace Kelmora.Engine.Particles;

/// <summary>A component that emits particles.</summary>
public interface IParticleSystem
{
    SceneObject SceneObject { get; }
    bool IsEmitting { get; set; }
    EmissionShape Shape { get; }
    void Play();
}
