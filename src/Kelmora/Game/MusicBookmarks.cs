using Kelmora.Engine.Sound;

namespace Kelmora;

/// <summary>Keeps in mind how far each track has come, so that it goes on there the next time.</summary>
internal sealed class MusicBookmarks
{
    // Any track can go on at a multiple of this: there a bar begins.
    private const float BarSeconds = 5;

    private readonly Dictionary<AudioClip, float> _leftAt = [];

    public void Keep(AudioSource source)
    {
        if (source is { Clip: { } clip, IsPlaying: true })
            _leftAt[clip] = MathF.Floor(source.Time / BarSeconds) * BarSeconds;
    }

    /// <summary>The beginning of what was never left.</summary>
    public float Find(AudioClip? clip) => clip is null ? 0 : _leftAt.GetValueOrDefault(clip);

    public void Clear() => _leftAt.Clear();
}
