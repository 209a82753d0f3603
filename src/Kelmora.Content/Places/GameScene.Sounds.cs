using Kelmora.Content.Sounds;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora.Content.Places;

// What is heard: the sounds of the interface, the music, and the wind.
internal static partial class GameScene
{
    private static void BuildSounds(SceneObject root)
    {
        SoundTable.Fill();
        var sounds = new SceneObject("Sounds", root);
        var sound = Assets.Find<AudioMixerGroup>(Loudness.Sound);
        sounds.Add(new AudioManagerKv
        {
            DefaultMixer = sound,
            // The eye is 55 units from the middle of the picture, and 84 from its upper edge.
            AudioSourcePrefab = (AudioSource)new SceneObject("Source").Add(new AudioSource { NearDistance = 45, FarDistance = 140 }),
            NormalMusic = Music.Base.Result,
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
        sounds.Add(new AudioSource { Clip = Music.Base.Result, Output = Assets.Find<AudioMixerGroup>(Loudness.Music), Loop = true, PlayOnEnable = true });
        sounds.Add(new AudioSource { Clip = SoundTable.Find("wind")?.Clips[0], Output = sound, Loop = true, PlayOnEnable = true });
    }
}
