/*
 * While enabled, offers its transform as an emission point to the effects of the world above it,
 * and takes it back when disabled.
 */
using Kelmora.Engine.Particles;

namespace Kelmora.Rendering;

/// <summary>Emits particles from its place while it is enabled.</summary>
public sealed class Effect_ParticleEmitter : Component
{
    public ParticleSystem? ParticleTemplate;

    public MonoEntity? Entity { get; private set; }
    public World? World { get; private set; }
    public Vector3 Position => Transform.Position;

    protected override void OnEnable()
    {
        Entity = GetAbove<MonoEntity>();
        // Kept until the next enabling, so that OnDisable turns to the same world even if the
        // object has been moved meanwhile.
        World = GetAbove<World>();
        Register(true);
    }

    protected override void OnDisable() => Register(false);

    private void Register(bool enable)
    {
        if (World?.Effects is { } effects && effects.IsAlive() && ParticleTemplate.IsAlive())
            effects.RegisterEmitter(ParticleTemplate, Transform, Effects.EmissionModes.Simple, enable);
    }
}
