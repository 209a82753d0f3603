namespace Kelmora.Engine.Sound;

/// <summary>Plays one clip at a time, either at its place in the world or everywhere alike.</summary>
public sealed class AudioSource : Component
{
    public AudioClip? Clip;
    public AudioMixerGroup? Output;
    public float Volume = 1;
    public float Pitch = 1;
    public bool Loop;
    public bool PlayOnEnable;

    /// <summary>0 for a sound that is equally loud everywhere, 1 for one that comes from the source's place.</summary>
    public float SpatialBlend;

    /// <summary>The distance up to which the sound has its full volume.</summary>
    public float NearDistance = 20;

    /// <summary>The distance beyond which the sound is silent.</summary>
    public float FarDistance = 150;

    private Voice? _voice;

    /// <summary>
    /// True from the call of a Play method to the clip's end, including the delay before a start and pauses of all
    /// sound.
    /// </summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>The seconds of the clip that have been played; 0 while nothing plays.</summary>
    public float Time => _voice?.Time ?? 0;

    /// <summary>Plays the clip from its beginning, and ends what the source was playing.</summary>
    public void Play() => PlayDelayed(0);

    /// <summary>
    /// Plays the clip from a quiet moment just after a time within it: it starts at full volume, and would otherwise
    /// click.
    /// </summary>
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

    /// <summary>Ends the sound, or cancels its delayed start.</summary>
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

    /// <summary>
    /// Passes the present settings and the listener's position on to the voice. Returns false when the sound is over.
    /// </summary>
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
