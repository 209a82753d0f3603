namespace Kelmora.Engine.Sound;

/// <summary>Everything that sounds: the mixer, the device that drains it, and who listens.</summary>
public static class Audio
{
    // Beyond this a sound moves no further to one side; an ear never hears quite nothing.
    private const float MostAside = 0.8f;

    // Within this part of its near distance a sound is not wholly on one side.
    private const float AllAround = 0.5f;

    private static readonly List<AudioSource> Playing = [];

    public static SoundMixer Mixer { get; private set; } = new();
    public static AudioDevice Device { get; private set; } = new SilentAudioDevice(Mixer);

    /// <summary>Seconds of sound so far: delays and mixer transitions run on it.</summary>
    public static double Time => Mixer.Time;

    internal static List<AudioListener> Listeners { get; } = [];

    /// <summary>Opens the loudspeakers; the game stays silent, on the same clock, where there are none.</summary>
    public static void OpenSpeakers()
    {
        var speakers = SpeakerAudioDevice.TryOpen(Mixer);
        if (speakers is null)
            return;
        Device.Dispose();
        Device = speakers;
    }

    /// <summary>Ends all sound and returns to silence.</summary>
    public static void Close()
    {
        Device.Dispose();
        foreach (var source in Playing.ToArray())
            source.Stop();
        Playing.Clear();
        Mixer = new SoundMixer();
        Device = new SilentAudioDevice(Mixer);
    }

    /// <summary>Called once a frame, after everything has moved.</summary>
    public static void Update()
    {
        for (var i = Playing.Count - 1; i >= 0; i--)
            if (!Playing[i].Steer())
            {
                Playing[i] = Playing[^1];
                Playing.RemoveAt(Playing.Count - 1);
            }
        Device.Advance();
    }

    /// <summary>Whether there are ears within a distance of a place.</summary>
    public static bool IsInEarshot(Vector3 place, float distance) =>
        Listeners.Count > 0 && Vector3.DistanceSquared(Listeners[^1].Transform.Position, place) < distance * distance;

    internal static void Start(AudioSource source, Voice voice)
    {
        if (!Playing.Contains(source))
            Playing.Add(source);
        Mixer.Add(voice);
    }

    /// <summary>How loud each ear hears a sound at a place.</summary>
    internal static (float Left, float Right) Hear(Vector3 place, float near, float far)
    {
        if (Listeners.Count == 0)
            return default;
        var ears = Listeners[^1].Transform;
        var offset = place - ears.Position;
        var distance = offset.Length();
        if (distance >= far)
            return default;
        var gain = distance <= near ? 1 : near / distance * (far - distance) / (far - near);
        // What passes close by moves from ear to ear; it would leap if its side alone counted.
        var aside = distance > 1e-3f ? Vector3.Dot(offset, ears.Right) / MathF.Max(distance, near * AllAround) * MostAside : 0;
        return (gain * MathF.Sqrt(1 - aside), gain * MathF.Sqrt(1 + aside));
    }
}
