using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora;

/// <summary>
/// The first screen of the game. It shows the logos while the game scene is loaded, waits until the land
/// can be drawn, and fades out.
/// </summary>
public sealed class SplashScreen : Singleton<SplashScreen>
{
    private const float LogoStagger = 0.1f;
    private const float LogoLead = 0.02f;
    private const float LogoDuration = 0.5f;

    // Seconds after which a logo has grown enough that slow frames no longer disturb.
    private const float LogoReady = 0.06f;

    private const float NotLoaded = -1000;
    private const int SettlingFrames = 6;
    private const float FadeDuration = 1;
    private const float SpinnerPeriod = 2;
    private const float SpinnerDelay = 0.4f;
    private const float QualityBlock = 3;
    private const int LoadingFrameRate = 30;
    private const int PlayingFrameRate = 60;
    private const double LoadingSlice = 8;

    public SceneReference GameScene;

    /// <summary>A scene that loads the land's textures before the game scene is loaded; can be empty.</summary>
    public SceneReference Preloader;

    public CanvasGroup Group = null!;
    public Camera? Camera;
    public Image? Spinner;
    public Transform[] LogoItems = [];
    public Text? LoadOutput;

    private int _loadCounter;
    private LoadingPriority _defaultLoadPriority;
    private double _defaultSlice;
    private float _spinnerT = -SpinnerDelay;
    private float _loadProg = NotLoaded;
    private bool _holdsCameras;
    private bool _isUnloading;

    /// <summary>True when the logos have grown enough that a slow frame doesn't disturb.</summary>
    public bool CanExpensiveLoad { get; private set; }

    public bool HasSceneLoaded => _loadProg > -100;
    public bool HasTransitioned => _loadProg > 0;

    /// <summary>Starts to load the game scene behind the splash screen.</summary>
    public void BeginLoadScene()
    {
        if (Scenes.Load(GameScene.BuildIndex) is not { } load)
        {
            TellOfFailure();
            return;
        }
        Clock.TargetFrameRate = LoadingFrameRate;
        CameraManager.DisableCamerasRef++;
        _holdsCameras = true;
        _defaultLoadPriority = Scenes.Priority;
        _defaultSlice = Scenes.SliceMilliseconds;
        Scenes.Priority = LoadingPriority.Normal;
        Scenes.SliceMilliseconds = LoadingSlice;
        Log.Message($"Default load priority: {_defaultLoadPriority}");
        Show("Loading");
        load.Completed += FinishLoad;
    }

    protected override void OnFrame()
    {
        GrowLogos();
        StepLoading();
        if (QualityManager.Instance is { } quality)
            quality.NoChangeUntil = Clock.UnscaledTime + QualityBlock;
        if (HasSceneLoaded)
            StepFade();
        TurnSpinner();
    }

    // This is also needed when the game restarts while it is loading.
    protected override void OnDisable() => GiveBack();

    private void GrowLogos()
    {
        CanExpensiveLoad = true;
        for (var i = 0; i < LogoItems.Length; i++)
        {
            var t = Clock.Time - LogoStagger * i + LogoLead;
            LogoItems[i].LocalScale = new Vector3(t < LogoDuration ? Easing.BubbleIn(LogoDuration).Evaluate(t) : 1);
            CanExpensiveLoad &= t >= LogoReady;
        }
    }

    private void StepLoading()
    {
        if (_loadCounter <= 1)
            _loadCounter++;
        if (Preloader.IsValid)
        {
            if (_loadCounter == 2)
                Scenes.Load(Preloader.BuildIndex);
            _loadCounter++;
        }
        else if (CanExpensiveLoad)
        {
            if (_loadCounter == 3)
                BeginLoadScene();
            _loadCounter++;
        }
    }

    private void FinishLoad(SceneOperation load)
    {
        if (!this.IsAlive())
            return;
        Clock.TargetFrameRate = PlayingFrameRate;
        if (Game.Instance is not { IsLive: true })
        {
            TellOfFailure();
            return;
        }
        Scenes.Active = Preloader.IsValid && Scenes.Find(Preloader.BuildIndex) is { } preloader ? preloader : load.Scene;
        _loadProg = -SettlingFrames;
        Group.Alpha = 1;
        Show("Starting");
    }

    private void StepFade()
    {
        if (_loadProg < 0)
            _loadProg++;
        else if (_loadProg > 0)
            // This uses real time, because a menu that is opened now stops the game's time.
            _loadProg += Clock.UnscaledFrameTime;
        else if (Game.Instance is { Play.World.TerrainVisuals: { } land } && land.RequireTexturesLoaded())
            Transition();
        if (_loadProg <= 0)
            return;

        Group.Alpha *= 1 - Easing.PowerInOut(FadeDuration).Evaluate(_loadProg);
        if (Group.Alpha <= 0 && !_isUnloading && SceneObject.Scene is { } scene)
        {
            _isUnloading = true;
            Scenes.Unload(scene);
        }
    }

    private void Transition()
    {
        _loadProg = 0.001f;
        // The game is visible through the fading screen, so clicks have to reach it already.
        Group.BlocksHits = false;
        AudioManager.Instance?.Sound_BeginGame.PlayOrNull();
        if (Camera.IsAlive())
            Camera.SceneObject.Active = false;
        GiveBack();
        // The loaded objects stay in memory. Two collections move them to the oldest generation now, which avoids a
        // pause in the first minutes of the game.
        GC.Collect(1);
        GC.Collect(1);
    }

    private void GiveBack()
    {
        if (!_holdsCameras)
            return;
        _holdsCameras = false;
        CameraManager.DisableCamerasRef--;
        Scenes.Priority = _defaultLoadPriority;
        Scenes.SliceMilliseconds = _defaultSlice;
    }

    private void TellOfFailure()
    {
        Log.Error("[LOAD] The game scene cannot be loaded.");
        Show("The game could not be loaded.");
    }

    private void TurnSpinner()
    {
        if (Spinner is null)
            return;
        _spinnerT += Clock.UnscaledFrameTime;
        if (!HasSceneLoaded && _spinnerT > SpinnerPeriod)
            _spinnerT = 0;
        var turn = Easing.PowerInOut(FadeDuration).Evaluate(_spinnerT);
        Spinner.Transform.LocalRotation = Turn.About(Vector3.UnitZ, 360 * turn);
    }

    private void Show(string text)
    {
        if (LoadOutput is not null)
            LoadOutput.Value = text;
    }
}
