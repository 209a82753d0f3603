using System.Threading;
using Kelmora.Content;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Tests.Game;

/// <summary>The game as it is shipped, from its first scene on, without a window.</summary>
internal sealed class AuthoredGame : TestWorld
{
    private const double LongestStart = 30;

    public AuthoredGame()
    {
        AuthoredWorld.Register();
        // A frame takes as long as the test says, so the game must not measure the machine, and report it as slow.
        Preferences.SetInt("QMMeasured", 0);
    }

    public static Kelmora.Game Game => Kelmora.Game.Instance!;
    public static Play Play => Game.Play;
    public static double Coins => Play.GetResource(Play.StandardResource)!.Amount;
    public static double Gems => Play.GetResource(Play.PremiumResource)!.Amount;

    public static bool IsPlaying => Kelmora.Game.Instance is { IsLive: true, Play.IsLoaded: true };

    public static bool IsShown(string dialog) => Scenes.FindObject(dialog)?.Get<UIPage>() is { IsActive: true };

    /// <summary>Starts the game as a new process would, up to where it can be played.</summary>
    public void Start() => Start(() => IsPlaying);

    /// <summary>Starts the game as a new process would, until this is true.</summary>
    public void Start(Func<bool> until)
    {
        Scenes.ReplaceAll(AuthoredWorld.FirstScene);
        RunUntil(until, LongestStart);
    }

    /// <summary>Ends the opening story: no speaker and no film holds the player up any more.</summary>
    public void EndStory()
    {
        Play.World!.MissionSystemV2!.BeginUnload();
        Play.World.MissionSystemV2.SceneObject.Active = false;
        RunUntil(() => UIPlay.Instance!.ViewMode == UIPlay.ViewModes.Explore && BusyChannel.Default.CurrentBusyId <= 0, atMost: 60);
    }

    /// <summary>Ends the part of the story that keeps the player on the beach and hides some buttons.</summary>
    public static void LeaveBeach() => Play.World!.MissionSystemV2!.FirstExploreMission = null;

    /// <summary>
    /// Waits for the land's textures, which other threads make: until then no camera of the game is on, however much time of
    /// the game has passed.
    /// </summary>
    public void AwaitView()
    {
        if (!SpinWait.SpinUntil(() => Play.World!.TerrainVisuals!.RequireTexturesLoaded(), TimeSpan.FromSeconds(60)))
            throw new TimeoutException("The land's textures were not made in time.");
        RunUntil(() => !CameraManager.DisableCameras);
    }

    /// <summary>Closes the game as the player does who closes its window, and lets this much time pass.</summary>
    public void Close(TimeSpan away)
    {
        FrameLoop.TellQuit();
        Scenes.Clear();
        Time.Advance(away.TotalSeconds);
    }

    /// <summary>Raises the beacon of the first base.</summary>
    public static void LightFirstBase() => Play.World!.BaseSegmentSystem!.BaseSegments[0].Activators[0].Construction.ForceBuildPoints();

    /// <summary>All texts of a dialog together.</summary>
    public static string Read(string dialog) => string.Join("\n", Below<Text>(Scenes.FindObject(dialog)!).Select(text => text.Value));

    public static void Click(string dialog, string label) =>
        Below<Button>(Scenes.FindObject(dialog)!).Single(button => Below<Text>(button.SceneObject).Any(text => text.Value == label)).Click();

    private static List<T> Below<T>(SceneObject thing) where T : class
    {
        var found = new List<T>();
        thing.GetBelow(found);
        return found;
    }
}
