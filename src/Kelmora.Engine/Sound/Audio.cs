using System.Threading.Tasks;

namespace Kelmora.Engine.Sound;

/// <summary>All sound of the game: the mixer, the device that plays it, and the sounds being played.</summary>
public static class Audio
{
    // The greatest difference between the ears, so that a sound from one side is still heard a little in the other ear.
    private const float MostAside = 0.8f;

    // Nearer than this share of its near distance, a sound moves towards the middle.
    private const float AllAround = 0.5f;

    // Seconds from one try to open lost loudspeakers to the next.
    private const double RetryAfter = 10;

    // Reading events during an opening could damage SDL's memory. So the game waits for a usual opening, which takes a tenth of this.
    private static readonly TimeSpan LongestOpening = TimeSpan.FromSeconds(1);

    private static readonly List<AudioSource> Playing = [];

    private static double _nextTry = double.MaxValue;
    private static Task<SpeakerAudioDevice?>? _opening;

    public static SoundMixer Mixer { get; private set; } = new();
    public static AudioDevice Device { get; private set; } = new SilentAudioDevice(Mixer);

    /// <summary>The clock of delayed sounds and mixer transitions: the seconds of sound played so far.</summary>
    public static double Time => Mixer.Time;

    internal static List<AudioListener> Listeners { get; } = [];

    /// <summary>
    /// Opens the loudspeakers. Without any, the game stays silent, but its sounds begin and end at the same times.
    /// </summary>
    public static void OpenSpeakers() => Take(SpeakerAudioDevice.TryOpen(Mixer));

    /// <summary>
    /// Begins to open the loudspeakers anew if they are gone or never were there. If that takes long, the game goes on meanwhile, because a
    /// sound server that hangs never answers.
    /// </summary>
    public static void ReopenSpeakers()
    {
        if (_opening is not null || Device is SpeakerAudioDevice { IsGone: false })
            return;
        Device.Dispose();
        var mixer = Mixer;
        Device = new SilentAudioDevice(mixer);
        _opening = Task.Run(() => SpeakerAudioDevice.TryOpen(mixer));
        _opening.Wait(LongestOpening);
    }

    /// <summary>Ends all sounds and closes the loudspeakers.</summary>
    public static void Close()
    {
        _opening?.ContinueWith(static opened => opened.Result?.Dispose(), TaskScheduler.Default);
        _opening = null;
        Device.Dispose();
        foreach (var source in Playing.ToArray())
            source.Stop();
        Playing.Clear();
        Mixer = new SoundMixer();
        Device = new SilentAudioDevice(Mixer);
    }

    /// <summary>Updates the volume and side of all sounds; called once a frame, after everything has moved.</summary>
    public static void Update()
    {
        for (var i = Playing.Count - 1; i >= 0; i--)
            if (!Playing[i].Steer())
            {
                Playing[i] = Playing[^1];
                Playing.RemoveAt(Playing.Count - 1);
            }
        Device.Advance();
        if (_opening is { IsCompleted: true } opened)
        {
            _opening = null;
            Take(opened.Result);
        }
        if (Device is SpeakerAudioDevice { IsLost: true } || Time >= _nextTry)
        {
            ReopenSpeakers();
            _nextTry = Time + RetryAfter;
        }
    }

    /// <summary>Whether the listener is within a distance of a place.</summary>
    public static bool IsInEarshot(Vector3 place, float distance) =>
        Listeners.Count > 0 && Vector3.DistanceSquared(Listeners[^1].Transform.Position, place) < distance * distance;

    internal static void Start(AudioSource source, Voice voice)
    {
        if (!Playing.Contains(source))
            Playing.Add(source);
        Mixer.Add(voice);
    }

    /// <summary>How loud a sound at a place is in each ear.</summary>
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
        // Very near the listener, the side alone would make a passing sound leap from one ear to the other.
        var aside = distance > 1e-3f ? Vector3.Dot(offset, ears.Right) / MathF.Max(distance, near * AllAround) * MostAside : 0;
        return (gain * MathF.Sqrt(1 - aside), gain * MathF.Sqrt(1 + aside));
    }

    private static void Take(SpeakerAudioDevice? speakers)
    {
        Log.Message($"[SOUND] {speakers?.Description ?? "Nothing plays it."}");
        if (speakers is null)
            return;
        Device.Dispose();
        Device = speakers;
        _nextTry = double.MaxValue;
    }
}
