using System.Threading.Tasks;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Menus;
using Kelmora.Persistence;
using Kelmora.ScriptingV2;
using Kelmora.Store;
using Kelmora.WorldLogic;

namespace Kelmora;

/// <summary>The root of the running game. It starts, loads and saves the game, and sets the frame rate.</summary>
[FrameOrder(FrameOrders.Game)]
public sealed partial class Game : Singleton<Game>, IValueContainer, ISerializableRoot
{
    public const string PP_DebugMode = "PPDebug";
    public const uint SerialVersion = Play.SerialVersion;

    private const float EarlyIdle = 10;
    private const float LateIdle = 60;
    private const float DeepIdle = 120;
    private const float AutoSaveInterval = 300;
    private const int DebugFingers = 5;

    public Play Play = null!;
    public NetworkContext? Networking;
    public CrossSceneReference<UIPlay>? PlayUIRef;
    public Coordinator? Coordinator;
    public StoreManager? Store;
    public GameSaveLoader SaveLoader = null!;
    public QualityManager? QualityManager;
    public Settings? Settings;
    public AdvertManager? AdvertManager;
    public Scripting? Scripting;
    public CrossSceneReference<UIDeveloperPanel>? DevModeRef;
    public GraphicSet? Graphics;

    /// <summary>The sides of the main camera's view, for code that skips what is out of view.</summary>
    [NotAuthored] public Frustum4 Frustum;

    private float _lastInteractionTime;
    private double _nextAutoSave;
    private Int2 _screenRes;

    /// <summary>Raised when the size of the screen has changed. The argument is the new size in pixels.</summary>
    public event Action<Int2>? OnResolutionChanged;

    /// <summary>The icons that mark something as completed.</summary>
    public sealed class GraphicSet : Asset
    {
        public Sprite? CompleteIcon;
        public Sprite? CompleteIconFlat;
    }

    public static bool IsDebugMode { get; private set; }
    public static bool IsVerbose => IsDebugMode;
    public static bool EnableAutoSave => !IsDebugMode;

    /// <summary>The interface over the world; null until it has been loaded.</summary>
    public UIPlay? PlayUI { get; private set; }

    public float TimeSinceInteraction => Clock.UnscaledTime - _lastInteractionTime;
    public bool IsEarlyIdling => TimeSinceInteraction > EarlyIdle;
    public bool IsLateIdling => TimeSinceInteraction > LateIdle;
    public bool HasGameStarted => Play.HasGameStarted;

    /// <summary>Switches the debug mode. The setting is kept for the next start.</summary>
    public async ValueTask SetDebugMode(bool debugMode)
    {
        IsDebugMode = debugMode;
        Preferences.SetInt(PP_DebugMode, debugMode ? 1 : 0);
        Preferences.Flush();
        if (DevModeRef is null)
            return;
        var panel = await DevModeRef;
        if (panel.IsAlive())
            panel.SetActive(debugMode);
    }

    EvalVariable IValueContainer.GetValue(ref TextParser name) => default;

    protected override void OnCreate()
    {
        if (Preferences.GetInt(PP_DebugMode) == 1)
            SetDebugMode(true).Forget();
    }

    protected override void OnFirstFrame() => Start().Forget();

    protected override void OnFrame()
    {
        if (CameraManager.FindMainCamera() is { } camera)
        {
            Span<Plane> planes = stackalloc Plane[6];
            camera.GetPlanes(planes);
            Frustum.Initialise(planes);
        }
        ToggleDebugMode();
        if (InputState.AnyInput || InputState.AnyHeld)
            _lastInteractionTime = Clock.UnscaledTime;
        WatchScreen();
        if (Play.IsLoaded && EnableAutoSave && Clock.UnscaledNow > _nextAutoSave)
            SaveGame();
        Clock.TargetFrameRate = ChooseFrameRate();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused || IsDebugMode || !Play.IsLoaded)
            return;
        try { SaveGame(); }
        catch (Exception error) { Log.Exception(error); }
    }

    /// <summary>
    /// Waits until the last save is on the disk. It was made when the window lost the focus,
    /// which also happens on closing.
    /// </summary>
    protected override void OnQuit()
    {
        // The game's own pages are closed by now, so the system's message box is used.
        if (Play.IsLoaded && !SaveLoader.FinishSaving())
            Application.MessageBox?.Invoke(SaveError, FailedSave);
        SceneLoader.MasterDisable = true;
        Play.BeginUnload();
        SceneLoader.MasterDisable = false;
    }

    private static bool HasDebugGesture()
    {
        if (!InputState.Device.IsTextInputActive && InputState.WentDown(Key.E))
            return true;
        var touches = InputState.Touches;
        if (touches.Length < DebugFingers)
            return false;
        foreach (var touch in touches)
            if (touch.Phase == TouchPhase.Began)
                return true;
        return false;
    }

    private void ToggleDebugMode()
    {
        if ((IsDevelopmentBuild || IsDebugMode || AdvertManager.GetDebugMode()) && HasDebugGesture())
            SetDebugMode(!IsDebugMode).Forget();
    }

    private void WatchScreen()
    {
        var size = new Int2(InputState.ScreenWidth, InputState.ScreenHeight);
        if (size == _screenRes)
            return;
        var isFirst = _screenRes == default;
        _screenRes = size;
        if (!isFirst)
            OnResolutionChanged?.Invoke(size);
    }

    /// <summary>Lowers the frame rate while the player does nothing, to save energy.</summary>
    private int ChooseFrameRate() => QualityManager is { IsMeasuring: true } ? 60 : TimeSinceInteraction switch
    {
        > DeepIdle => 15,
        > LateIdle => 20,
        > EarlyIdle => 30,
        _ => 60,
    };

#if DEBUG
    private static bool IsDevelopmentBuild => true;
#else
    private static bool IsDevelopmentBuild => false;
#endif
}
