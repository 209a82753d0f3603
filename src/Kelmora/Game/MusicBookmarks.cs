using Kelmora.Engine.Sound;

namespace Kelmora;

/// <summary>Remembers the position at which each music track was stopped, so that it can continue there.</summary>
internal sealed class MusicBookmarks
{
    // Tracks continue at a multiple of this many seconds, because a bar begins there in every track.
    private const float BarSeconds = 5;

    private readonly Dictionary<AudioClip, float> _leftAt = [];

    public void Keep(AudioSource source)
    {
        if (source is { Clip: { } clip, IsPlaying: true })
            _leftAt[clip] = MathF.Floor(source.Time / BarSeconds) * BarSeconds;
    }

    /// <summary>The position at which a track continues, in seconds; 0 when it was never stopped.</summary>
    public float Find(AudioClip? clip) => clip is null ? 0 : _leftAt.GetValueOrDefault(clip);

    public void Clear() => _leftAt.Clear();
}
