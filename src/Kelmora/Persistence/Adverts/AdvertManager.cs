using System.Runtime.CompilerServices;
using Kelmora.Engine.Interface;

namespace Kelmora.Persistence;

/// <summary>
/// Shows adverts that pay the player: has the next one loaded in time, and lets callers await its end.
/// </summary>
public class AdvertManager : Component
{
    public const string PP_DebugMode = "PPDebugAds";

    private const float DemoDuration = 2;

    private static int _debugMode = -1;

    /// <summary>The service that provides the adverts.</summary>
    public IAdvertService? Service;

    private Image? _image;

    /// <summary>
    /// Null without a service. Watching then only dims the screen for a moment, and counts as watched.
    /// </summary>
    public AdAdapter? Adapter { get; private set; }

    public static bool GetDebugMode()
    {
        if (_debugMode < 0)
            _debugMode = Preferences.GetInt(PP_DebugMode);
        return _debugMode > 0;
    }

    public static void SetDebugMode(bool enable)
    {
        _debugMode = enable ? 1 : 0;
        Preferences.SetInt(PP_DebugMode, _debugMode);
        Preferences.BeginFlush();
    }

    public virtual bool GetIsAdvertReady() => Adapter is { State: { IsLoaded: true, IsShowing: false } };

    /// <summary>
    /// Minutes until the next advert, rounded up. 0 when one is ready, or when the service can't tell.
    /// </summary>
    public int GetMinutesLeft() => (int)MathF.Ceiling((Service?.GetWait() ?? 0) / 60);

    /// <summary>
    /// Shows an advert. Awaiting the returned value gives true when the advert was watched to the end.
    /// </summary>
    public virtual AdwatchAwaiter BeginAdWatch()
    {
        var watch = new AdwatchInstance();
        if (Adapter is not null)
            Adapter.DisplayAd(watch);
        else
            Run(DemoAdRoutine(watch));
        return new AdwatchAwaiter(watch);
    }

    protected override void OnCreate()
    {
        if (Service is not null)
            Adapter = new Adapter_VideoAds(Service);
    }

    protected override void OnFrame()
    {
        if (Adapter is not { State: var state })
            return;
        if (!state.IsInitialised)
            Adapter.RequestInitialise();
        else if (!state.IsLoaded)
            Adapter.RequestLoad();
    }

    private IEnumerator<Wait> DemoAdRoutine(AdwatchInstance watch)
    {
        SetDebugDim(true);
        yield return Wait.Seconds(DemoDuration);
        SetDebugDim(false);
        watch.NotifyResult(new(true));
    }

    private void SetDebugDim(bool enable)
    {
        if (enable && !_image.IsAlive() && Game.Instance is { PlayUI: { } hud })
        {
            var rect = new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
            _image = new SceneObject("Image", hud.SceneObject, rect).Add<Image>();
            rect.SetOffsets(default, default);
            _image.IsHitTarget = false;
            _image.Color = Color.Black.WithAlpha(0.5f);
        }
        if (_image.IsAlive())
            _image.SceneObject.Active = enable;
    }

    /// <summary>Awaits the end of an advert, and gives whether it was watched to the end.</summary>
    public readonly struct AdwatchAwaiter(AdwatchInstance instance) : INotifyCompletion
    {
        public AdwatchInstance Instance => instance;
        public bool IsCompleted => instance.HasResult;

        public AdwatchAwaiter GetAwaiter() => this;
        public bool GetResult() => instance.Result.IsSuccess;
        public void OnCompleted(Action continuation) => instance.Continuation = continuation;
    }
}
