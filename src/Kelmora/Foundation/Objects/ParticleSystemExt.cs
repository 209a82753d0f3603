using Kelmora.Engine.Particles;

namespace Kelmora.Foundation;

public static class ParticleSystemExt
{
    /// <summary>
    /// Switches the emission on or off. The system itself keeps playing in both cases, so that
    /// existing particles live on.
    /// </summary>
    public static void SetEnabled(
        this IParticleSystem system, bool enable, bool playOnEnable = true, bool recursive = false)
    {
        if (recursive)
        {
            using var systems = default(StaticList<IParticleSystem>);
            system.SceneObject.GetBelow<IParticleSystem>(systems, includeOff: true);
            foreach (var each in systems)
                each.SetEnabled(enable, playOnEnable);
            return;
        }

        if (system.IsEmitting == enable)
            return;
        system.IsEmitting = enable;
        if (playOnEnable)
            system.Play();
    }
}
