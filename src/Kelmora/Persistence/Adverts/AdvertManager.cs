using System.Runtime.CompilerServices;
using Kelmora.Engine.Interface;

namespace Kelmora.Persistence;

/// <summary>Adverts that pay when they are watched: asks for the next one in time, and lets others wait for its end.</summary>
public class AdvertManager : Component
{
    public const string PP_DebugMode = "PPDebugAds";

    private const float DemoDuration = 2;

    private static int _debugMode = -1;

    /// <summary>Where the adverts come from.</summary>
    public IAdvertService? Service;

    private Image? _image;

    /// <summary>None without a service: then a watch dims the screen for a moment, and counts.</summary>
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

    /// <summary>Begun minutes to the next advert; 0 when there is one, or nobody knows.</summary>
    public int GetMinutesLeft() => (int)MathF.Ceiling((Service?.GetWait() ?? 0) / 60);

    /// <summary>Await what it returns: true when the advert was watched to the end.</summary>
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

    /// <summary>Waits for the end of an advert.</summary>
    public readonly struct AdwatchAwaiter(AdwatchInstance instance) : INotifyCompletion
    {
        public AdwatchInstance Instance => instance;
        public bool IsCompleted => instance.HasResult;

        public AdwatchAwaiter GetAwaiter() => this;
        public bool GetResult() => instance.Result.IsSuccess;
        public void OnCompleted(Action continuation) => instance.Continuation = continuation;
    }
}
