using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The game's sounds, its music, and what is heard of the world.</summary>
[StandIn]
public class AudioManagerKv : AudioManager
{
    public AudioClip? NormalMusic;
    public AudioClip? ExploreMusic;
    public AudioClip? BattleMusic;

    public AudioMixerSnapshot? NormalSnapshot;

    /// <summary>The mix while menus cover the world.</summary>
    public AudioMixerSnapshot? NoCameraSnapshot;

    private AudioClip? _musicTrack;

    public static new AudioManagerKv? Instance => AudioManager.Instance as AudioManagerKv;

    /// <summary>The track that plays, or is about to.</summary>
    public virtual AudioClip? GetCurrentMusicTrack() => _musicTrack;

    public virtual void SetMusicTrack(AudioClip? clip, float fadeOut, float fadeIn, bool crossfade) => _musicTrack = clip;

    /// <summary>The mix in force.</summary>
    public virtual AudioMixerSnapshot? GetTopSnapshot() => NormalSnapshot;
}
