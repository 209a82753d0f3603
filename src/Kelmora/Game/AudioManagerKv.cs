using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The game's sounds, its music, and what is heard of the world.</summary>
public class AudioManagerKv : AudioManager
{
    private const float SnapshotSeconds = 0.3f;

    public AudioSource? MusicSource;
    public AudioClip? NormalMusic;
    public AudioClip? ExploreMusic;
    public AudioClip? BattleMusic;

    public AudioMixerSnapshot? NormalSnapshot;

    /// <summary>The mix while menus cover the world.</summary>
    public AudioMixerSnapshot? NoCameraSnapshot;

    private readonly List<AudioMixerSnapshot> _forcedSnapshots = [];
    private readonly List<VolumeModifier> _volumeModifiers = [];
    private readonly MusicBookmarks _bookmarks = new();
    private MusicQueue _musicQueue;

    // Where the music's modifiers are on their way; none while they stand still.
    private float? _volumeOverride;
    private float _volumeFadeLeft;

    /// <summary>Turns the music down or up, on top of what the player chose.</summary>
    public readonly record struct VolumeModifier(float Multiplier, float Adder)
    {
        public static VolumeModifier Default => new(1, 0);
    }

    /// <param name="Duration">Seconds from nothing to full.</param>
    private readonly record struct Fade(AudioSource? Source, float Duration);

    private record struct MusicQueue(AudioClip? Clip, Fade FadeOut, Fade FadeIn);

    public static new AudioManagerKv? Instance => AudioManager.Instance as AudioManagerKv;

    /// <summary>The track that plays, or is about to.</summary>
    public virtual AudioClip? GetCurrentMusicTrack() => _musicQueue.Clip;

    /// <summary>The old track fades before the new one begins; none ends the music.</summary>
    public virtual void SetMusicTrack(AudioClip? clip, float fadeOut, float fadeIn, bool crossfade)
    {
        _musicQueue = new MusicQueue(
            clip, MusicSource?.Clip is null ? default : new Fade(MusicSource, fadeOut), clip is null ? default : new Fade(MusicSource, fadeIn));
        TickMusicQueue(0);
        Enabled = true;
    }

    /// <summary>At once. Whatever plays next plays from its beginning.</summary>
    public void StopMusic()
    {
        MusicSource?.Stop();
        _bookmarks.Clear();
    }

    /// <param name="crossfade">Seconds until the music is there; negative is at once.</param>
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

    /// <summary>As it is at this moment.</summary>
    public float GetVolumeMusicModifier() => _volumeOverride ?? ComputeVolumeModifier();

    /// <summary>The mix in force.</summary>
    public virtual AudioMixerSnapshot? GetTopSnapshot() => _forcedSnapshots.Count > 0 ? _forcedSnapshots[^1] : NormalSnapshot;

    /// <summary>Counted: a mix holds until all who asked for it have let go.</summary>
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
    /// Whoever goes in and out of a base would hear the same first bars each time, if the music did not go on. Only a battle
    /// always has its beginning.
    /// </summary>
    private void Leave(AudioSource source)
    {
        _bookmarks.Keep(source);
        source.Stop();
    }

    /// <summary>Moves a source's volume; false once it is there.</summary>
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
