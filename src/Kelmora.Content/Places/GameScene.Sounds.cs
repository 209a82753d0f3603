using System.Threading.Tasks;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora.Content.Places;

// What is heard: the sounds of the interface, the music, and the wind. Nobody waits for any of it.
internal static partial class GameScene
{
    private static void BuildSounds(SceneObject root)
    {
        var sounds = new SceneObject("Sounds", root);
        var sound = Assets.Find<AudioMixerGroup>(Loudness.Sound);
        var music = (AudioSource)sounds.Add(new AudioSource { Output = Assets.Find<AudioMixerGroup>(Loudness.Music), Loop = true, Volume = 0 });
        var wind = (AudioSource)sounds.Add(new AudioSource { Output = sound, Loop = true });
        var manager = (AudioManagerKv)sounds.Add(new AudioManagerKv
        {
            DefaultMixer = sound,
            // The eye is 55 units from the middle of the picture, and 84 from its upper edge.
            AudioSourcePrefab = (AudioSource)new SceneObject("Source").Add(new AudioSource { NearDistance = 45, FarDistance = 140 }),
            MusicSource = music,
            NormalSnapshot = Assets.Find<AudioMixerSnapshot>("Normal"),
            NoCameraSnapshot = Assets.Find<AudioMixerSnapshot>("NoCamera"),
            Sound_ButtonClick = SoundTable.Find("click"),
            Sound_TabClick = SoundTable.Find("tab"),
            Sound_BeginGame = SoundTable.Find("begin"),
            Sound_UnitSelect = SoundTable.Find("unit"),
            Sound_BuildingSelect = SoundTable.Find("building"),
            Sound_Success = SoundTable.Find("success"),
            Sound_Fail = SoundTable.Find("refuse"),
        });
        FillSounds(wind).Forget();
        FillMusic(manager).Forget();
    }

    private static async ValueTask FillSounds(AudioSource wind)
    {
        await SoundTable.Ready;
        SoundTable.Fill();
        if (!wind.IsAlive())
            return;
        wind.Clip = SoundTable.Find("wind")?.Clips[0];
        wind.Play();
    }

    private static async ValueTask FillMusic(AudioManagerKv manager)
    {
        manager.ExploreMusic = await Music.Explore;
        manager.NormalMusic = await Music.Base;
        manager.BattleMusic = await Music.Battle;
    }
}
