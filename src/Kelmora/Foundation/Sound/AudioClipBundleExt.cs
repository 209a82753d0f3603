using Kelmora.Engine.Sound;

namespace Kelmora.Foundation;

/// <summary>
/// Configures a play step by step: <c>bundle.Begin().SetPosition(here).MultiplyVolume(0.5f).Play()</c>.
/// </summary>
public static class AudioClipBundleExt
{
    public static PlayConfig Begin(this AudioClipBundle? bundle) => new()
    {
        Bundle = bundle,
        Parameters = bundle is null ? default : AudioManager.GenerateParameters(bundle),
    };

    /// <summary>Plays the bundle if there is one, and returns whether there is.</summary>
    public static bool PlayOrNull(this AudioClipBundle? bundle)
    {
        if (!bundle.IsAlive())
            return false;
        bundle.Play();
        return true;
    }

    public struct PlayConfig
    {
        public AudioClipBundle? Bundle;

        /// <summary>The clip to play instead of one of the bundle's own; null to let the bundle choose.</summary>
        public AudioClip? Clip;

        public AudioManager.PlayParameters Parameters;

        public PlayConfig RequireInstance()
        {
            Parameters.EnableOneShot = false;
            return this;
        }

        public PlayConfig SetPosition(Vector3 position)
        {
            Parameters.Position = position;
            return this;
        }

        public PlayConfig SetPitch(float pitch)
        {
            Parameters.Pitch = pitch;
            return this;
        }

        public PlayConfig SetDelay(float delay)
        {
            Parameters.Delay = delay;
            return this;
        }

        public PlayConfig SetLooping(bool looping)
        {
            Parameters.Looping = looping;
            return this;
        }

        public PlayConfig MultiplyVolume(float volume)
        {
            Parameters.Volume *= volume;
            return this;
        }

        /// <param name="delay">Seconds that are added to the bundle's own delay.</param>
        public readonly AudioManager.PlayInstance Play(float delay = 0)
        {
            if (!Bundle.IsAlive() || !AudioManager.Instance.IsAlive())
                return AudioManager.PlayInstance.Invalid;
            var parameters = Parameters;
            parameters.Delay += delay;
            return AudioManager.Instance.PlayBundle(Bundle, parameters, Clip);
        }
    }
}
