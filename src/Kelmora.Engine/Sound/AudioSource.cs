namespace Kelmora.Engine.Sound;

/// <summary>Plays one clip at a time, from a place in the world or from nowhere in particular.</summary>
public sealed class AudioSource : Component
{
    public AudioClip? Clip;
    public AudioMixerGroup? Output;
    public float Volume = 1;
    public float Pitch = 1;
    public bool Loop;
    public bool PlayOnEnable;

    /// <summary>0 is heard alike everywhere, 1 comes from where the source is.</summary>
    public float SpatialBlend;

    /// <summary>Up to here the sound has its full volume.</summary>
    public float NearDistance = 20;

    /// <summary>From here on nothing is left of it.</summary>
    public float FarDistance = 150;

    private Voice? _voice;

    /// <summary>True from the call to the clip's last sample: also before a delayed start and while all sound is paused.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>How far into the clip it is, in seconds; 0 while nothing plays.</summary>
    public float Time => _voice?.Time ?? 0;

    /// <summary>Plays the clip from its beginning; what the source was playing ends.</summary>
    public void Play() => PlayDelayed(0);

    /// <summary>Plays the clip from the quietest moment near a time within it: it begins at full volume, and would tick anywhere else.</summary>
    public void PlayFrom(float seconds)
    {
        Stop();
        if (Clip is null)
            return;
        Begin(new Voice(Clip, 0, Clip.FindQuietFrame(seconds)));
    }

    public void PlayDelayed(float seconds)
    {
        Stop();
        if (Clip is null)
            return;
        var start = seconds > 0 ? Audio.Mixer.Frame + (long)((double)seconds * SoundMixer.SampleRate) : 0;
        Begin(new Voice(Clip, start));
    }

    /// <summary>Ends the sound, or its pending start. The clip stays.</summary>
    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDisable() => Stop();

    private void Begin(Voice voice)
    {
        _voice = voice;
        Steer(voice);
        Audio.Start(this, voice);
    }

    /// <summary>Brings the voice up to date with the fields, the mixer and the listener. False when it is over.</summary>
    internal bool Steer()
    {
        if (_voice is null || _voice.IsOver)
            return false;
        Steer(_voice);
        return true;
    }

    private void Steer(Voice voice)
    {
        var gain = MathF.Max(Volume, 0) * (Output?.GainAt(Audio.Time) ?? 1);
        var (left, right) = (gain, gain);
        if (SpatialBlend > 0)
        {
            var (spatialLeft, spatialRight) = Audio.Hear(Transform.Position, NearDistance, FarDistance);
            left *= float.Lerp(1, spatialLeft, MathF.Min(SpatialBlend, 1));
            right *= float.Lerp(1, spatialRight, MathF.Min(SpatialBlend, 1));
        }
        voice.SetGains(left, right);
        voice.SetPitch(Pitch);
        voice.Loop = Loop;
    }
}
