/*
 * Spawns a particle effect through the world's effects at the position of a thing, which
 * GetTransform finds from a transform, a component or a scene object.
 */
using Kelmora.Engine.Particles;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Shows particles once at a place: SpawnParticlesAt($Door, $Dust).</summary>
    [ScriptWord("SpawnParticlesAt", typeof(Transform), typeof(ParticleSystem))]
    public sealed class SpawnParticlesAt : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            // If the second argument isn't a particle system or the first leads to no transform,
            // nothing is spawned. Only the position is passed on, not the rotation of the place.
            if (context.GetParameter<object>(1) is ParticleSystem particles && GetTransform(context.GetParameter<object>(0)) is { } place)
                context.GetVariable<World>()?.Effects?.SpawnParticleAt(particles, place.Position);
        }
    }

    /// <summary>The transform of a thing that a script names.</summary>
    private static Transform? GetTransform(object? thing) => thing switch
    {
        Transform transform => transform,
        Component component => component.Transform,
        SceneObject sceneObject => sceneObject.Transform,
        _ => null,
    };
}
