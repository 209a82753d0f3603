using Kelmora.Engine.Sound;

namespace Kelmora;

/// <summary>
/// Plays a tune over the music tracks that have one, at the same volume. A tune is a few bars longer than its track, so
/// that both meet differently in each repetition.
/// </summary>
public sealed class MusicTune : Component
{
    // When the music started less than this many seconds ago, its tune also starts from the beginning.
    private const float JustBegun = 1;

    public required AudioSource Ground;
    public required AudioSource Source;

    private readonly List<(AudioClip Ground, AudioClip Tune)> _tunes = [];
    private readonly MusicBookmarks _bookmarks = new();

    public void Add(AudioClip ground, AudioClip tune) => _tunes.Add((ground, tune));

    protected override void OnAfterFrame()
    {
        var tune = Ground.IsPlaying ? Find(Ground.Clip) : null;
        Source.Volume = Ground.Volume;
        if (ReferenceEquals(Source.Clip, tune) && Source.IsPlaying == tune is not null)
            return;
        _bookmarks.Keep(Source);
        Source.Clip = tune;
        Source.PlayFrom(Ground.Time < JustBegun ? 0 : _bookmarks.Find(tune));
    }

    private AudioClip? Find(AudioClip? ground)
    {
        foreach (var (below, tune) in _tunes)
            if (ReferenceEquals(below, ground))
                return tune;
        return null;
    }
}
