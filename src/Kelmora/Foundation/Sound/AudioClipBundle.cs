using Kelmora.Engine.Sound;

namespace Kelmora.Foundation;

/// <summary>
/// A sound of the game: clips of which one is chosen for each play, how much volume and pitch vary, and how
/// often the sound may be played.
/// </summary>
public sealed class AudioClipBundle : Asset
{
    public AudioClip[] Clips = [];

    /// <summary>The mixer group of the sound; null for the manager's default group.</summary>
    public AudioMixerGroup? Mixer;

    public RangedField Volume = new(1);
    public RangedField Pitch = new(1);

    /// <summary>
    /// Added to the pitch of the previous play, when that was less than <see cref="PitchUpCooldown"/> seconds ago.
    /// </summary>
    public float PitchUp;

    /// <summary>
    /// Seconds within which a repeated play gets a higher pitch. When negative, the pitch never rises.
    /// </summary>
    public float PitchUpCooldown = -1;

    /// <summary>Seconds before the sound starts.</summary>
    public RangedField Delay;

    /// <summary>True when the same clip is never chosen twice in a row.</summary>
    public bool AvoidRepeat = true;

    /// <summary>
    /// Seconds after a play in which the sound can't be played again, in real time. 0 allows one play in
    /// each frame, -1 any number.
    /// </summary>
    public float MinimumPlayInterval;

    /// <summary>
    /// Up to this many seconds are added to the interval after each play, at random, so that many voices don't
    /// speak in a steady rhythm.
    /// </summary>
    public float PlayIntervalRange;

    /// <summary>True when the sound is equally loud everywhere, even when it is played at a position.</summary>
    public bool IsHeardEverywhere;

    public AudioClipBundle? Prefix;
    public AudioClipBundle? Concurrent;
    public AudioClipBundle? Postfix;

    private LastPlay _lastPlay = new(-1, 0);
    private double? _lastTime;
    private float _addedInterval;

    /// <summary>
    /// The index of the clip that was last played. -1 before the first play, or when another clip was played instead.
    /// </summary>
    public int LastPlayedIndex => _lastPlay.ClipId;
    public float LastPlayedPitch => _lastPlay.Pitch;
    public float TimeSincePlay => _lastTime is { } time ? (float)(Clock.UnscaledNow - time) : float.MaxValue;

    internal bool IsTooSoon => TimeSincePlay <= MinimumPlayInterval + _addedInterval;

    public AudioManager.PlayInstance Play() =>
        AudioManager.Instance.IsAlive() ? AudioManager.Instance.PlayBundle(this) : AudioManager.PlayInstance.Invalid;

    internal void NotifyPlayed(AudioManager.PlayInstance play, int clipId)
    {
        _lastPlay = new LastPlay(clipId, play.Pitch);
        _lastTime = Clock.UnscaledNow;
        if (PlayIntervalRange > 0)
            _addedInterval = Chance.Range(0, PlayIntervalRange);
    }

    /// <summary>A value that differs for each play, by up to half the range in either direction.</summary>
    public readonly record struct RangedField(float Base, float Range = 0)
    {
        public float GetField() => Base + Range * Chance.Range(-0.5f, 0.5f);
    }

    public readonly record struct LastPlay(int ClipId, float Pitch);
}
