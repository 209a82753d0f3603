using Kelmora.Engine.Sound;
using Kelmora.Hud;

namespace Kelmora;

public sealed partial class Play
{
    private const float MusicFadeOut = 0.35f;

    /// <summary>Chooses the music for the current situation. When nothing fits, the current track goes on.</summary>
    private void ChooseMusic()
    {
        if (Configuration.DisableMusic || AudioManagerKv.Instance is not { } audio)
            return;
        AudioClip? wanted = null;
        if (World is { IsInWave: true })
            wanted = audio.BattleMusic;
        else if (Game.Instance is { PlayUI: { } hud })
            wanted = hud.ViewMode switch
            {
                UIPlay.ViewModes.Explore => hud.VehicleMusic
                    ?? (World?.Soldier?.StandingInSegment is { IsActivated: true } ? null : audio.ExploreMusic),
                UIPlay.ViewModes.Base => audio.NormalMusic,
                _ => null,
            };
        // In the middle of a lit base no track is chosen, but the battle music still has to end with the battle.
        if (wanted is null && audio.BattleMusic is { } battle && ReferenceEquals(audio.GetCurrentMusicTrack(), battle))
            wanted = audio.NormalMusic;
        if (wanted is not null && !ReferenceEquals(wanted, audio.GetCurrentMusicTrack()))
            audio.SetMusicTrack(wanted, MusicFadeOut, fadeIn: 0, crossfade: false);
    }
}
