/*
 * Plays the parts of an impact independently: a missing play, sound or world only leaves out its
 * own part, and the setting for camera shake affects neither sound nor particles.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>The effects of an impact: the camera shakes, a sound is played, and particles fly.</summary>
public sealed class ImpactEffect : Asset
{
    public CameraShake.ShakeConfiguration CameraShake = new(
        0.2f, 0.05f, new(0, 0.1f, 0), Input.CameraShake.IntensityCurves.SurgeGravity, Input.CameraShake.IntensityCurves.ParabolaEaseOut);

    public AudioClipBundle? Sound;
    public ParticleSystem? Particles;

    public void InvokeAt(Vector3 position, float intensity)
    {
        var play = Game.Instance?.Play;
        // Scales a copy, so the asset keeps its values. Swing isn't scaled, which is why a shake
        // can still start at intensity 0.
        var shake = CameraShake with { Intensity = CameraShake.Intensity * intensity };
        if (Settings.IsCameraShakeOn && (shake.Intensity != 0 || !shake.Swing.IsNear(default)))
            play?.GetCameraShake()?.CreateShake(shake, 0);
        if (Sound.IsAlive())
            Sound.Begin().SetPosition(position).Play();
        play?.World?.Effects?.SpawnParticleAt(Particles, position);
    }
}
