using System.Threading.Tasks;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Sound;

namespace Kelmora.Content.Places;

// The sounds of the interface, the music and the wind. The game doesn't wait until they are ready.
internal static partial class GameScene
{
    /// <summary>The places along the coast where waves are heard.</summary>
    private static readonly float[] Surf = [40, 140, 240, 340];

    /// <summary>
    /// How much later in its clip each sound begins than the last one, as a share. With it, no two of them begin near
    /// each other.
    /// </summary>
    private const float GoldenPart = 0.618f;

    private static void BuildSounds(SceneObject root)
    {
        var sounds = new SceneObject("Sounds", root);
        var sound = Assets.Find<AudioMixerGroup>(Loudness.Sound);
        var music = (AudioSource)sounds.Add(new AudioSource { Output = Assets.Find<AudioMixerGroup>(Loudness.Music), Loop = true, Volume = 0 });
        var wind = (AudioSource)sounds.Add(new AudioSource { Output = sound, Loop = true });
        var manager = (AudioManagerKv)sounds.Add(new AudioManagerKv
        {
            DefaultMixer = sound,
            // The camera is 55 units from the middle of the picture, and 84 from its upper edge.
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
        var beds = new List<(AudioSource, string)> { (wind, "wind") };
        foreach (var x in Surf)
        {
            var surf = new SceneObject("Surf", sounds);
            surf.Transform.Position = new(x, 0, 250);
            beds.Add(((AudioSource)surf.Add(new AudioSource { Output = sound, Loop = true, SpatialBlend = 1, NearDistance = 25, FarDistance = 110 }), "surf"));
        }
        FillSounds(beds).Forget();
        var tune = (AudioSource)sounds.Add(new AudioSource { Output = music.Output, Loop = true, Volume = 0 });
        FillMusic(manager, (MusicTune)sounds.Add(new MusicTune { Ground = music, Source = tune })).Forget();
    }

    /// <summary>Starts the lasting sounds of places, once all sounds are ready.</summary>
    private static async ValueTask FillSounds(List<(AudioSource Source, string Sound)> beds)
    {
        await SoundTable.Ready;
        SoundTable.Fill();
        // Each sound begins at another point of its clip, or the same waves would break along the whole coast at once.
        var part = 0f;
        foreach (var (source, name) in beds)
        {
            part = (part + GoldenPart) % 1;
            if (source.IsAlive() && SoundTable.Find(name)?.Clips[0] is { } clip)
            {
                source.Clip = clip;
                source.PlayFrom(part * clip.Length);
            }
        }
    }

    private static async ValueTask FillMusic(AudioManagerKv manager, MusicTune tunes)
    {
        tunes.Add(await Music.Explore, await Music.ExploreTune);
        manager.ExploreMusic = await Music.Explore;
        tunes.Add(await Music.Base, await Music.BaseTune);
        manager.NormalMusic = await Music.Base;
        manager.BattleMusic = await Music.Battle;
    }
}
