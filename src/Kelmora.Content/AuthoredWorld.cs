using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Places;
using Kelmora.Content.Sounds;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Content;

/// <summary>Registers every scene of the game with the engine, by its build index.</summary>
public static class AuthoredWorld
{
    /// <summary>The scene that a start of the game begins with.</summary>
    public const int FirstScene = SplashIndex;

    /// <summary>The scene that holds the game itself.</summary>
    public const int GameIndex = 1;

    private const int SplashIndex = 0;
    private const int InterfaceIndex = 2;
    private const int BackCountryIndex = 3;

    /// <summary>The settings by which the game is drawn, with the list of its effects.</summary>
    public static ForwardRendererDataKv Renderer => new() { Name = "Renderer", Features = [new FastBloomFeature(LampGlow.Settings)] };

    /// <summary>True when the player sees the land: the game's scene is loaded, and the splash is gone.</summary>
    public static bool IsInView => Scenes.Find(GameIndex) is { IsLoaded: true } && Scenes.Find(FirstScene) is null;

    public static void Register()
    {
        Icons.Register();
        Loudness.Register();
        AllKinds.Register();
        TextFolder.Register();
        Scenes.Register(SceneGuids.Splash, SplashIndex, SplashScene.Build);
        Scenes.Register(SceneGuids.Game, GameIndex, GameScene.Build);
        Scenes.Register(SceneGuids.Interface, InterfaceIndex, InterfaceScene.Build);
        Scenes.Register(SceneGuids.BackCountry, BackCountryIndex, BackCountryScene.Build);
        Texts.Add("SceneDirectory",
            $"{SceneGuids.Splash}:{SplashIndex}\n{SceneGuids.Game}:{GameIndex}\n{SceneGuids.Interface}:{InterfaceIndex}\n"
            + $"{SceneGuids.BackCountry}:{BackCountryIndex}\n");
        SceneDirectory.Clear();
    }
}
