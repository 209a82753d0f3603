/*
 * Drives an IAdvertService through flags in one state value: requests set a flag and call the
 * service, and the listener callbacks move the flags on. AdvertManager reads that state in each
 * frame, asking for initialisation until it succeeds and then for a load until an advert is
 * loaded. A watch request goes through DisplayAd, which answers it from a kept result, from an
 * advert on show, or with a failure.
 */
using Kelmora.Foundation;

namespace Kelmora.Persistence;

/// <summary>Keeps one rewarded advert of a service ready, and shows it on demand.</summary>
public sealed class Adapter_VideoAds(IAdvertService service) : AdAdapterInstanced, IAdvertListener
{
    private const string Placement = "Rewarded";
    private const float LoadingPause = 60;
    private const float FailedPause = 10;

    private AdapterState _state;
    /// <summary>
    /// The last load step and its time, from which RequestLoad takes its pause; cleared once an
    /// advert has loaded.
    /// </summary>
    private TimedEvent<LoadStates> _lastLoadRequest;

    public enum LoadStates
    {
        None = 0,
        Loading = 1,
        Failed = 2,
    }

    public override AdapterState State => _state;

    public override bool RequestInitialise()
    {
        if (_state.IsInitialising)
            return false;
        // Set before the call, because a service such as AdvertSlides answers inside Initialise,
        // and setting it afterwards would undo that answer.
        _state = _state.With(States.Initialising);
        Debug("Begin Init");
        service.Initialise(AdvertManager.GetDebugMode(), this);
        return true;
    }

    public override bool RequestLoad()
    {
        // With a failure 4 seconds ago, 4 < 10 refuses the request; this keeps the polling in each
        // frame from flooding the service.
        var pause = _lastLoadRequest.Value == LoadStates.Loading ? LoadingPause : FailedPause;
        return !(_lastLoadRequest.IsSet && _lastLoadRequest.TimeSinceEvent < pause) && LoadAdvert();
    }

    public override void DisplayAd(AdwatchInstance watch)
    {
        // The request has to be in place first, since both a replayed result and the failure below
        // go to the current one.
        BeginInstance(watch);
        if (!ReplayAwaitedResult() && !ShowAdvert())
            NotifyResult(default);
    }

    void IAdvertListener.OnInitialized()
    {
        _state = _state.Without(States.Initialising).With(States.Initialised);
        Debug("Ad Initialized");
    }

    void IAdvertListener.OnInitializeFailed(string message)
    {
        // Dropping all flags lets the next RequestInitialise try again.
        _state = default;
        Log.Error($"[ADS] Ads failed to initialise: {message}");
    }

    void IAdvertListener.OnLoaded(string placement)
    {
        if (placement != Placement)
            return;
        _state = _state.Without(States.Loading).With(States.Loaded);
        _lastLoadRequest.Clear();
        Debug("Advert Loaded");
    }

    void IAdvertListener.OnLoadFailed(string placement, string error, string message)
    {
        if (placement != Placement)
            return;
        _state = _state.Without(States.Loading | States.Loaded | States.Shown);
        _lastLoadRequest.Set(LoadStates.Failed);
        Log.Error($"[ADS] Ads failed to load: {error} -- {message}");
    }

    void IAdvertListener.OnShowStarted(string placement)
    {
        _state = _state.Without(States.Loaded).With(States.Showing);
        Debug("Ad Showing");
    }

    void IAdvertListener.OnShowClicked(string placement) => Debug("Ad clicked");

    void IAdvertListener.OnShowCompleted(string placement, bool isCompleted)
    {
        _state = _state.Without(States.Showing).With(States.Shown);
        NotifyResult(new(isCompleted));
        Debug("Ad Shown");
    }

    void IAdvertListener.OnShowFailed(string placement, string error, string message)
    {
        if (placement != Placement)
            return;
        // Loaded stays if the show never started, so the same advert can be tried again.
        _state = _state.Without(States.Showing);
        NotifyResult(default);
        Log.Error($"[ADS] Ads failed to show: {error} -- {message}");
    }

    protected override void NotifyResult(AdwatchResult result)
    {
        // The state is reset first, because the listener may ask for the next advert at once.
        if (_state.IsShown)
            _state = _state.Without(States.Loaded | States.Shown);
        base.NotifyResult(result);
    }

    private bool LoadAdvert()
    {
        if (!_state.IsInitialised || _state.IsLoading)
            return false;
        // Flag and time come before the call, so that an immediate answer from the service is not
        // overwritten.
        _state = _state.With(States.Loading);
        _lastLoadRequest.Set(LoadStates.Loading);
        Debug("Begin Load");
        service.Load(Placement);
        return true;
    }

    private bool ShowAdvert()
    {
        // An advert that is already on the screen also answers the newest request.
        if (_state.IsShowing)
            return true;
        if (!_state.IsLoaded)
        {
            // This request still fails, but a later one may find an advert.
            RequestLoad();
            return false;
        }
        // Set before Show, or a failure reported during the call would leave Showing set.
        _state = _state.With(States.Showing);
        Debug("Begin Show");
        service.Show(Placement);
        return true;
    }

    private static void Debug(string text)
    {
        if (AdvertManager.GetDebugMode())
            Log.Message($"[ADS] {text}");
    }
}
