using Kelmora.Engine.Sound;

namespace Kelmora.Foundation;

/// <summary>
/// A sound of the game: a few clips that can stand in for each other, how much each play may differ, and what
/// keeps it from wearing out.
/// </summary>
public sealed class AudioClipBundle : Asset
{
    public AudioClip[] Clips = [];

    /// <summary>The manager's default when there is none.</summary>
    public AudioMixerGroup? Mixer;

    public RangedField Volume = new(1);
    public RangedField Pitch = new(1);

    /// <summary>Added to the pitch of the previous play when that was less than <see cref="PitchUpCooldown"/> ago.</summary>
    public float PitchUp;

    /// <summary>Seconds; negative never raises the pitch.</summary>
    public float PitchUpCooldown = -1;

    /// <summary>Seconds.</summary>
    public RangedField Delay;

    /// <summary>Never the same clip twice in a row.</summary>
    public bool AvoidRepeat = true;

    /// <summary>
    /// No play within these seconds after the last, also while the game stands still; 0 allows one in each frame, -1 any
    /// number.
    /// </summary>
    public float MinimumPlayInterval;

    /// <summary>Up to so many seconds more, other ones after each play: what many would say at once must not keep time.</summary>
    public float PlayIntervalRange;

    /// <summary>Wherever it is played, it comes from nowhere in particular.</summary>
    public bool IsHeardEverywhere;

    public AudioClipBundle? Prefix;
    public AudioClipBundle? Concurrent;
    public AudioClipBundle? Postfix;

    private LastPlay _lastPlay = new(-1, 0);
    private double? _lastTime;
    private float _addedInterval;

    /// <summary>-1 before the first play, and after the play of a clip from elsewhere.</summary>
    public int LastPlayedIndex => _lastPlay.ClipId;
    public float LastPlayedPitch => _lastPlay.Pitch;
    public float TimeSincePlay => _lastTime is { } time ? (float)(Clock.UnscaledNow - time) : float.MaxValue;

    internal bool IsTooSoon => TimeSincePlay <= MinimumPlayInterval + _addedInterval;

    public AudioManager.PlayInstance Play() =>
        AudioManager.Instance.IsAlive() ? AudioManager.Instance.PlayBundle(this) : AudioManager.PlayInstance.Invalid;

    internal void NotifyPlayed(AudioManager.PlayInstance play, int clipId)
    {
        (_lastPlay, _lastTime) = (new LastPlay(clipId, play.Pitch), Clock.UnscaledNow);
        if (PlayIntervalRange > 0)
            _addedInterval = Chance.Range(0, PlayIntervalRange);
    }

    /// <summary>A value that differs from play to play, by half the range to either side.</summary>
    public readonly record struct RangedField(float Base, float Range = 0)
    {
        public float GetField() => Base + Range * Chance.Range(-0.5f, 0.5f);
    }

    public readonly record struct LastPlay(int ClipId, float Pitch);
}
