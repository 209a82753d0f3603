using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The game's music, and what is heard of the world.</summary>
public class AudioManagerKv : Singleton<AudioManagerKv>
{
    public AudioClip? NormalMusic;
    public AudioClip? ExploreMusic;
    public AudioClip? BattleMusic;

    /// <summary>The track that plays, or played last.</summary>
    public AudioClip? MusicTrack { get; private set; }

    /// <summary>While menus cover the world.</summary>
    public virtual bool IsWorldSilent => false;

    /// <summary>A negative cross-fade is none.</summary>
    public virtual void SetMusicTrack(AudioClip? track, float fadeOut, float fadeIn, float crossFade) => MusicTrack = track;

    public virtual void ResetSnapshot() { }
}
