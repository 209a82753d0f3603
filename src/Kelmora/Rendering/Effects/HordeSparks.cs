using Kelmora.Engine.Particles;
using Kelmora.Zombies;

namespace Kelmora.Rendering;

/// <summary>Shows where the horde is hit, and lets something fly up from everyone who is held. Sits with the effects.</summary>
public sealed class HordeSparks : Component
{
    /// <summary>With more particles than this in the air, hits come in thirds.</summary>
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

    // One system serves them all: what it emitted stays where it is.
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
