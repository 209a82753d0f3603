/*
 * Lets many places emit the particles of a template. In Simple mode RegisterEmitter adds the
 * source to the points of one shared system, for which EmitFromPoints requests single particles at
 * random points near the view. In FullSystem mode the source gets its own copy from the pool as a
 * child, which goes back when the source is removed. RequireEmitters leads from the template to
 * the shared system, and from there to the collection.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Rendering;

// Emitters for torches, sparks and spores. All emitters with the same template share one particle system.
partial class Effects
{
    /// <summary>How far outside the view an emitter is still active, in metres.</summary>
    private const float EmissionMargin = 2;

    private const int SidePlanes = 4;
    private const int EmissionSeeds = 2048;

    private readonly Dictionary<ParticleSystem, ParticleSystem> _emissionInstances = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<ParticleSystem, EmitterCollection> _emitters = new(ReferenceEqualityComparer.Instance);
    private readonly Plane[] _planes = new Plane[Frustum.PlaneCount];

    /// <summary>Starts to emit the particles of a template from a place, or stops.</summary>
    public void RegisterEmitter(ParticleSystem template, Transform source, EmissionModes mode, bool enable)
    {
        var collection = RequireEmitters(template);
        switch (mode)
        {
            case EmissionModes.Simple when enable:
                collection.Points.Add(source);
                break;
            case EmissionModes.Simple:
                if (collection.Points.IndexOf(source) is var index and >= 0)
                {
                    // The last point fills the gap, as the order doesn't matter for a random pick.
                    // A source that was added twice has to be removed twice.
                    collection.Points[index] = collection.Points[^1];
                    collection.Points.RemoveAt(collection.Points.Count - 1);
                }
                break;
            case EmissionModes.FullSystem when enable:
                var copy = RequireInstance(template);
                copy.Transform.SetParent(source);
                copy.Transform.ZeroLocal();
                collection.Emitters.Add(copy);
                break;
            case EmissionModes.FullSystem:
                RemoveEmitter(template, collection.Emitters, source);
                break;
        }
    }

    private void RemoveEmitter(ParticleSystem template, List<ParticleSystem> emitters, Transform source)
    {
        // The parent tells whose copy it is, so a copy must stay below its source. Destroyed
        // copies met on the way are dropped, and the search ends after one living copy.
        for (var i = 0; i < emitters.Count;)
        {
            var emitter = emitters[i];
            if (emitter.IsAlive() && emitter.Transform.Parent != source)
            {
                i++;
                continue;
            }
            emitters.RemoveAt(i);
            if (!emitter.IsAlive())
                continue;
            ReturnInstance(template, emitter);
            return;
        }
    }

    private EmitterCollection RequireEmitters(ParticleSystem template)
    {
        if (!_emissionInstances.TryGetValue(template, out var instance) || !instance.IsAlive())
        {
            // Kept here and not returned, so that no burst gets this system while its own emission
            // is off.
            _emissionInstances[template] = instance = RequireSingleton(template);
            // The system emits only the particles that are requested here.
            instance.IsEmitting = false;
            _emitters.Add(instance, new());
        }
        return _emitters[instance];
    }

    private void EmitFromPoints()
    {
        if (_emitters.Count == 0 || CameraManager.FindMainCamera() is not { } camera)
            return;
        // IsNearView reads these planes, so they are filled first.
        camera.GetPlanes(_planes);
        foreach (var (system, collection) in _emitters)
            if (system.IsAlive())
                EmitFrom(system, collection.Points);
    }

    private void EmitFrom(ParticleSystem system, List<Transform> points)
    {
        var expected = system.RateOverTime.Evaluate(Clock.Time, 0.5f) * Clock.FrameTime * points.Count;
        // The random part turns 1.6 expected particles into 2 in about 60% of frames and into 1 in
        // the others, so that low rates aren't lost in short frames.
        var count = (int)MathF.Floor(Chance.Float() + expected);
        var draw = (uint)Chance.Range(0, EmissionSeeds);
        for (var i = 0; i < count && points.Count > 0; i++)
        {
            draw = Mathf2.Permute(draw);
            var position = points[(int)(draw % (uint)points.Count)].Position;
            // A particle out of view is left out, not moved to another point, so the visible
            // points don't emit more.
            if (IsNearView(position))
                system.Emit(position + EffectsUtility.GenerateLocalInstancePosition(system), default);
        }
    }

    private bool IsNearView(Vector3 position)
    {
        // A distance of -3 to one plane rules a place out; -1 is within the margin.
        for (var i = 0; i < SidePlanes; i++)
            if (Plane.DotCoordinate(_planes[i], position) < -EmissionMargin)
                return false;
        return true;
    }
}
