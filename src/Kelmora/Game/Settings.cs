using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The player's settings, which are kept between starts.</summary>
public class Settings : Singleton<Settings>
{
    private const string MusicKey = "MusicVol";
    private const string SoundKey = "SoundVol";
    private const string DragKey = "CamDrag";
    private const string ShakeKey = "CamShake";

    // The names of the two volumes in the mixer.
    private const string MusicLevel = "musicVol";
    private const string SoundLevel = "soundVol";

    private const float Unset = -1;
    private const float SilentDecibels = -144;

    public AudioMixer? AudioMixer;

    private float _musicVolume = Unset;
    private float _soundVolume = Unset;
    private bool _cameraDrag;
    private bool _cameraShake = true;

    public static bool IsCameraShakeOn => Instance?.GetCameraShake() ?? true;

    public float GetMusicVolume() => _musicVolume;
    public float GetSoundVolume() => _soundVolume;

    /// <summary>Whether dragging free ground moves the camera.</summary>
    public virtual bool GetCameraDrag() => _cameraDrag;

    public virtual bool GetCameraShake() => _cameraShake;

    /// <param name="value">The volume, from 0 to 1.</param>
    public void SetMusicVolume(float value) => SetVolume(ref _musicVolume, MusicKey, value);

    /// <inheritdoc cref="SetMusicVolume"/>
    public void SetSoundVolume(float value) => SetVolume(ref _soundVolume, SoundKey, value);

    public void SetCameraDrag(bool value) => SetSwitch(ref _cameraDrag, DragKey, value);
    public void SetCameraShake(bool value) => SetSwitch(ref _cameraShake, ShakeKey, value);

    /// <summary>Applies the volumes to the mixer. The music may also be turned down for a while.</summary>
    public void PushAudioValues()
    {
        AudioMixer?.SetLevel(MusicLevel, VolumeToDB(_musicVolume * (AudioManagerKv.Instance?.GetVolumeMusicModifier() ?? 1)));
        AudioMixer?.SetLevel(SoundLevel, VolumeToDB(_soundVolume));
    }

    public static float VolumeToDB(float volume) => volume <= float.Epsilon ? SilentDecibels : 20 * MathF.Log10(volume);

    public static float DbToVolume(float decibels) => MathF.Pow(10, decibels / 20);

    protected override void OnCreate()
    {
        _musicVolume = ReadVolume(MusicKey, MusicLevel);
        _soundVolume = ReadVolume(SoundKey, SoundLevel);
        _cameraDrag = Preferences.GetInt(DragKey) > 0;
        _cameraShake = Preferences.GetInt(ShakeKey, 1) > 0;
    }

    protected override void OnFirstFrame() => PushAudioValues();

    /// <summary>The volume that the player chose, or else the one that is set in the mixer.</summary>
    private float ReadVolume(string key, string level)
    {
        var stored = Preferences.GetFloat(key, Unset);
        if (stored >= 0)
            return stored;
        return AudioMixer is not null && AudioMixer.TryGetLevel(level, out var decibels) ? DbToVolume(decibels) : 1;
    }

    private void SetVolume(ref float field, string key, float value)
    {
        field = value;
        Preferences.SetFloat(key, value);
        Preferences.BeginFlush();
        PushAudioValues();
    }

    private static void SetSwitch(ref bool field, string key, bool value)
    {
        field = value;
        Preferences.SetInt(key, value ? 1 : 0);
        Preferences.BeginFlush();
    }
}
