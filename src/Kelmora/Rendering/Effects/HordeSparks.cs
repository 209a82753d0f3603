using Kelmora.Engine.Particles;
using Kelmora.Zombies;

namespace Kelmora.Rendering;

/// <summary>Shows particles where sleepers are hit, and others when one dies. Belongs on the object of the effects.</summary>
public sealed class HordeSparks : Component
{
    /// <summary>Above this number of particles, each hit only adds a few more.</summary>
    private const int Crowded = 200;

    private const int FewParticles = 2;
    private const float HitHeight = 1.2f;
    private const float DeathHeight = 1.4f;

    public ParticleSystem? HitTemplate;
    public ParticleSystem? DeathTemplate;

    private Effects? _effects;
    private ZSystem? _zombies;
    private ParticleSystem? _hits;
    private ParticleSystem? _deaths;

    protected override void OnEnable()
    {
        _effects = GetAbove<Effects>();
        _zombies = GetAbove<World>()?.ZombieSystem;
        if (_zombies is not null)
            _zombies.OnZombieDamaged += Show;
    }

    protected override void OnDisable()
    {
        if (_zombies is not null)
            _zombies.OnZombieDamaged -= Show;
    }

    private void Show(int index, ZSystem.DamageResults result)
    {
        var position = _zombies!.Zombies[index].Position;
        if (result == ZSystem.DamageResults.Death)
            Play(ref _deaths, DeathTemplate, position + new Vector3(0, DeathHeight, 0));
        Play(ref _hits, HitTemplate, position + new Vector3(0, HitHeight, 0));
    }

    // All hits share one particle system, because its particles stay where they were emitted.
    private void Play(ref ParticleSystem? system, ParticleSystem? template, Vector3 position)
    {
        if (!template.IsAlive() || !_effects.IsAlive())
            return;
        if (!system.IsAlive())
            system = _effects.RequireSingleton(template);
        system.Transform.Position = position;
        if (system.Count < Crowded)
            system.Play();
        else
            system.Emit(FewParticles);
    }
}
