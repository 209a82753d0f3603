using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Plays the game's music, and changes the sound mix while menus cover the world.</summary>
public class AudioManagerKv : AudioManager
{
    private const float SnapshotSeconds = 0.3f;

    public AudioSource? MusicSource;
    public AudioClip? NormalMusic;
    public AudioClip? ExploreMusic;
    public AudioClip? BattleMusic;

    public AudioMixerSnapshot? NormalSnapshot;

    /// <summary>The mix in which the world's sounds are silent, for menus that cover the world.</summary>
    public AudioMixerSnapshot? NoCameraSnapshot;

    private readonly List<AudioMixerSnapshot> _forcedSnapshots = [];
    private readonly List<VolumeModifier> _volumeModifiers = [];
    private readonly MusicBookmarks _bookmarks = new();
    private MusicQueue _musicQueue;

    // The current volume factor of the music while it changes; null when it has reached its target.
    private float? _volumeOverride;
    private float _volumeFadeLeft;

    /// <summary>
    /// Changes the volume of the music, in addition to the player's setting: volume * Multiplier + Adder.
    /// </summary>
    public readonly record struct VolumeModifier(float Multiplier, float Adder)
    {
        public static VolumeModifier Default => new(1, 0);
    }

    /// <param name="Duration">Seconds for a change from silence to full volume.</param>
    private readonly record struct Fade(AudioSource? Source, float Duration);

    private record struct MusicQueue(AudioClip? Clip, Fade FadeOut, Fade FadeIn);

    public static new AudioManagerKv? Instance => AudioManager.Instance as AudioManagerKv;

    /// <summary>The music track that is playing or starts next.</summary>
    public virtual AudioClip? GetCurrentMusicTrack() => _musicQueue.Clip;

    /// <summary>
    /// Changes the music track. The old track fades out before the new one fades in. Null ends the music.
    /// </summary>
    public virtual void SetMusicTrack(AudioClip? clip, float fadeOut, float fadeIn, bool crossfade)
    {
        _musicQueue = new MusicQueue(
            clip, MusicSource?.Clip is null ? default : new Fade(MusicSource, fadeOut), clip is null ? default : new Fade(MusicSource, fadeIn));
        TickMusicQueue(0);
        Enabled = true;
    }

    /// <summary>Stops the music at once. The next tracks start from their beginning.</summary>
    public void StopMusic()
    {
        MusicSource?.Stop();
        _bookmarks.Clear();
    }

    /// <param name="crossfade">Seconds until the new volume is reached. Negative: the volume changes at once.</param>
    public void RegisterMusicVolumeModifier(VolumeModifier modifier, bool enable, float crossfade)
    {
        if (crossfade >= 0)
        {
            _volumeOverride ??= ComputeVolumeModifier();
            _volumeFadeLeft = MathF.Max(_volumeFadeLeft, crossfade);
        }
        _volumeModifiers.AddRemoveDuplicates(modifier, enable);
        Settings.Instance?.PushAudioValues();
        Enabled = true;
    }

    public float ComputeVolumeModifier()
    {
        var value = 1f;
        foreach (var modifier in _volumeModifiers)
            value = value * modifier.Multiplier + modifier.Adder;
        return value;
    }

    /// <summary>The factor by which the volume of the music is changed at this moment.</summary>
    public float GetVolumeMusicModifier() => _volumeOverride ?? ComputeVolumeModifier();

    /// <summary>The mix that applies now.</summary>
    public virtual AudioMixerSnapshot? GetTopSnapshot() => _forcedSnapshots.Count > 0 ? _forcedSnapshots[^1] : NormalSnapshot;

    /// <summary>Adds or removes a request for a mix. The latest request that hasn't been removed applies.</summary>
    public void RegisterSnapshotEnable(AudioMixerSnapshot snapshot, bool enable)
    {
        var before = GetTopSnapshot();
        _forcedSnapshots.AddRemoveDuplicates(snapshot, enable);
        if (GetTopSnapshot() is { } now && !ReferenceEquals(now, before))
            now.TransitionTo(SnapshotSeconds);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        TickMusicQueue(Clock.UnscaledFrameTime);
        BlendVolume();
    }

    private void TickMusicQueue(float seconds)
    {
        var (clip, fadeOut, fadeIn) = _musicQueue;
        if (fadeOut.Source is { } old)
        {
            if (Tick(fadeOut, 0, seconds) && ReferenceEquals(old, fadeIn.Source))
                return;
            if (!ReferenceEquals(old, fadeIn.Source) || !ReferenceEquals(old.Clip, clip))
                Leave(old);
            _musicQueue.FadeOut = default;
        }
        if (fadeIn.Source is not { } source)
            return;
        if (!ReferenceEquals(source.Clip, clip) || !source.IsPlaying)
        {
            source.Clip = clip;
            source.PlayFrom(ReferenceEquals(clip, BattleMusic) ? 0 : _bookmarks.Find(clip));
        }
        if (!Tick(fadeIn, 1, seconds))
            _musicQueue.FadeIn = default;
    }

    /// <summary>
    /// Stops a track and remembers its position, so that entering a base doesn't always start the same first bars. Only
    /// the battle music always starts from its beginning.
    /// </summary>
    private void Leave(AudioSource source)
    {
        _bookmarks.Keep(source);
        source.Stop();
    }

    /// <summary>Moves the volume of a source toward the target. Returns false when the target is reached.</summary>
    private static bool Tick(Fade fade, float target, float seconds)
    {
        if (fade.Source is not { } source)
            return false;
        var volume = fade.Duration == 0 ? target : Scalar.MoveTowards(source.Volume, target, seconds / fade.Duration);
        if (volume == source.Volume)
            return volume != target;
        source.Volume = volume;
        return true;
    }

    private void BlendVolume()
    {
        if (_volumeOverride is not { } volume)
            return;
        var before = _volumeFadeLeft;
        _volumeFadeLeft = MathF.Max(before - Clock.UnscaledFrameTime, 0);
        var share = before > 0 ? (before - _volumeFadeLeft) / before : 1;
        _volumeOverride = _volumeFadeLeft > 0 ? Scalar.Lerp(volume, ComputeVolumeModifier(), share) : null;
        Settings.Instance?.PushAudioValues();
    }
}
