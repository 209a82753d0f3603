/*
 * Hands out particle systems by template, in two ways. RequireSingleton gives a system for a
 * burst, with its loop off, which SpawnParticleAt places, plays and enters in
 * _frameReturnInstances for ReturnDueInstances to give back. RequireInstance gives one to a single
 * owner until ReturnInstance stops it and enters it in _fadingInstances, from which
 * ParkFadedInstances switches it off and pools it. A pool entry remembers its kind, because a
 * system has to be converted when it is reused for the other.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

// Pools of particle systems, so that a template is only copied as often as it is used at the same time.
partial class Effects
{
    private readonly Dictionary<ParticleSystem, SystemInstancePool> _instances = new(ReferenceEqualityComparer.Instance);
    private readonly List<SystemInstanceReturn> _frameReturnInstances = [];
    private readonly List<(ParticleSystem Template, ParticleSystem Instance)> _fadingInstances = [];
    private PropertySet? _properties;

    /// <summary>
    /// Takes the shared system of a template for this frame. Return it with <see cref="ReturnSingletonInstance"/>.
    /// </summary>
    public ParticleSystem RequireSingleton(ParticleSystem template)
    {
        if (_instances.TryGetValue(template, out var pool))
        {
            if (pool.Singleton.IsAlive())
            {
                var parked = pool.Singleton;
                // The slot is emptied, so that a second burst in the same frame gets another
                // system and doesn't move this one.
                pool.Singleton = null;
                return parked;
            }
            // Spare shared systems are still active and have their loop off, so they need no
            // preparation, unlike the idle ones below.
            if (TakeLast(pool, isSingleton: true) is { } shared)
                return shared;
            if (TakeLast(pool, isSingleton: false) is { } idle)
            {
                idle.SceneObject.Active = true;
                return MakeSingleton(idle);
            }
        }
        return MakeSingleton(InstantiateSystem(template));
    }

    /// <summary>Takes a particle system for one owner, until <see cref="ReturnInstance(ParticleSystem, ParticleSystem)"/>.</summary>
    public ParticleSystem RequireInstance(ParticleSystem template)
    {
        // Looks through the list from its end and drops destroyed systems. The one parked in
        // Singleton is left for bursts.
        if (_instances.TryGetValue(template, out var pool) && pool.Instances is { } idle)
            while (idle.Count > 0)
            {
                var (instance, isSingleton) = idle[^1];
                idle.RemoveAt(idle.Count - 1);
                if (!instance.IsAlive())
                    continue;
                // Its loops may have been switched off for bursts, and the effect of an owner
                // would then end early.
                if (isSingleton)
                    RestoreLoops(instance, template);
                instance.SceneObject.Active = true;
                return instance;
            }
        return InstantiateSystem(template);
    }

    public void ReturnInstance(ParticleSystem template, SystemInstance instance)
    {
        if (!instance.Instance.IsAlive())
            return;
        if (instance.IsSingleton)
            ReturnSingletonInstance(template, instance.Instance);
        else
            ReturnInstance(template, instance.Instance);
    }

    /// <summary>Returns a shared system. It keeps running, so that its particles don't disappear.</summary>
    public void ReturnSingletonInstance(ParticleSystem template, ParticleSystem instance)
    {
        var pool = RequirePool(template);
        // A free slot is filled first; when several systems were in use at once, the others go to
        // the list.
        if (pool.Singleton.IsAlive())
            (pool.Instances ??= []).Add(new(instance, IsSingleton: true));
        else
            pool.Singleton = instance;
    }

    /// <summary>Stops a particle system, and returns it to the pool once its particles are gone.</summary>
    public void ReturnInstance(ParticleSystem template, ParticleSystem instance)
    {
        instance.Stop();
        // The system may lie below an object that is about to be destroyed.
        if (instance.Transform.Parent != Transform)
        {
            instance.Transform.SetParent(Transform);
            // Undoes a scale that came from the former place.
            instance.Transform.LocalScale = template.Transform.LocalScale;
        }
        // Not in the pool yet, so that nobody else takes it while its last particles fade.
        _fadingInstances.Add((template, instance));
    }

    /// <summary>Destroys an entity with an explosion and a sound.</summary>
    public static void Break(MonoEntity thing)
    {
        // Position and world are read before the entity is destroyed. Without effects it goes with
        // no explosion or sound.
        if (thing.World?.Effects is { } effects)
        {
            effects.SpawnParticleAt(effects.ExplosionEffectTemplate, thing.Position);
            effects.Sound_Break.Begin().SetPosition(thing.Position).Play();
        }
        thing.DestroySelf();
    }

    public void SpawnParticleAt(ParticleSystem? template, Vector3 position, int layer = 0) =>
        SpawnParticleAt(template, position, Quaternion.Identity, layer);

    /// <summary>Plays the particles of a template once.</summary>
    public void SpawnParticleAt(ParticleSystem? template, Vector3 position, Quaternion rotation, int layer = 0)
    {
        if (!template.IsAlive())
            return;
        var instance = RequireSingleton(template);
        instance.SceneObject.SetLayer(layer);
        instance.Transform.Position = position;
        // The template's own tilt is kept: with the identity as rotation, the burst is turned as
        // the template is.
        instance.Transform.Rotation = rotation * template.Transform.LocalRotation;
        instance.Play();
        // Due at once, so the next call of ReturnDueInstances gives it back.
        _frameReturnInstances.Add(new(template, new(instance, IsSingleton: true), Clock.Time));
    }

    private void ReturnDueInstances()
    {
        for (var i = _frameReturnInstances.Count - 1; i >= 0; i--)
        {
            var due = _frameReturnInstances[i];
            if (due.ReturnTime > Clock.Time)
                continue;
            // Going backwards, the last entry has been checked already, so it can fill the gap.
            _frameReturnInstances[i] = _frameReturnInstances[^1];
            _frameReturnInstances.RemoveAt(_frameReturnInstances.Count - 1);
            ReturnInstance(due.Template, due.Instance);
        }
    }

    /// <summary>Switches off returned systems that have no particles left.</summary>
    private void ParkFadedInstances()
    {
        for (var i = _fadingInstances.Count - 1; i >= 0; i--)
        {
            var (template, instance) = _fadingInstances[i];
            if (instance is { IsLive: true, IsPlaying: true })
                continue;
            _fadingInstances.RemoveAt(i);
            if (!instance.IsAlive())
                continue;
            // Switched off before it is pooled, which is why both Require methods switch it on
            // again.
            instance.SceneObject.Active = false;
            (RequirePool(template).Instances ??= []).Add(new(instance, IsSingleton: false));
        }
    }

    private SystemInstancePool RequirePool(ParticleSystem template)
    {
        if (!_instances.TryGetValue(template, out var pool))
            _instances.Add(template, pool = new());
        return pool;
    }

    private ParticleSystem InstantiateSystem(ParticleSystem template)
    {
        // Done once, before the first copy; later copies find _properties set.
        if (PropertySetter is not null && _properties is null)
            PropertySetter.SetMaterialProperties(_properties = new());
        return template.Instantiate(Transform, enable: true);
    }

    /// <summary>Takes the last unused system of a kind. Destroyed ones are removed from the pool.</summary>
    private static ParticleSystem? TakeLast(SystemInstancePool pool, bool isSingleton)
    {
        if (pool.Instances is not { } idle)
            return null;
        for (var i = idle.Count - 1; i >= 0; i--)
        {
            if (idle[i].IsSingleton != isSingleton)
                continue;
            var instance = idle[i].Instance;
            idle.RemoveAt(i);
            if (instance.IsAlive())
                return instance;
        }
        return null;
    }

    private static ParticleSystem MakeSingleton(ParticleSystem system)
    {
        if (!system.IsLooping)
            return system;
        // A shared system isn't stopped when it is returned, so a loop would go on emitting.
        // Sub-emitters have loops of their own, which are switched off as well.
        system.IsLooping = false;
        foreach (var below in system.SubEmitters)
            if (below.System.IsAlive())
                below.System.IsLooping = false;
        return system;
    }

    private static void RestoreLoops(ParticleSystem system, ParticleSystem template)
    {
        system.IsLooping = template.IsLooping;
        // Sub-emitters are matched by index, so the template needs at least as many as the copy,
        // in the same order.
        for (var i = 0; i < system.SubEmitters.Count; i++)
            if (system.SubEmitters[i].System is { } below && template.SubEmitters[i].System is { } original)
                below.IsLooping = original.IsLooping;
        // The system may have run out as a burst, so it is started again with its loops restored.
        system.Play();
    }
}
