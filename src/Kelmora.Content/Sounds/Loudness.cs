using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

/// <summary>
/// The groups that everything heard belongs to, the two levels the player sets, and the balances between which the
/// game changes. All are assets, found by these names.
/// </summary>
public static class Loudness
{
    public const string Music = "Music";
    public const string Sound = "Sound";
    public const string Interface = "Interface";

    private const float MenusCoverTheWorld = -30;

    public static void Register() => Assets.Register(Make);

    private static void Make()
    {
        var mixer = Assets.Add(new AudioMixer("Game"));
        var music = Assets.Add(mixer.AddGroup(Music));
        var sound = Assets.Add(mixer.AddGroup(Sound));
        var @interface = Assets.Add(mixer.AddGroup(Interface));
        mixer.Expose("musicVol", music);
        mixer.Expose("soundVol", sound, @interface);
        Assets.Add(mixer.AddSnapshot("Normal"));
        Assets.Add(mixer.AddSnapshot("NoCamera", (sound, MenusCoverTheWorld)));
    }
}
