using Kelmora.Engine.Sound;

namespace Kelmora;

/// <summary>
/// Plays a tune over the music that has one, as loud as that is. A tune that is a few bars longer than its ground meets it
/// anew each time round, so that nobody hears the same minute twice in a row.
/// </summary>
public sealed class MusicTune : Component
{
    // Music that has just begun has its tune from the beginning.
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
