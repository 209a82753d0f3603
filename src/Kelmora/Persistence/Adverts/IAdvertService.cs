namespace Kelmora.Persistence;

/// <summary>Loads and shows adverts. The answers go to the listener, on the main thread.</summary>
public interface IAdvertService
{
    void Initialise(bool testMode, IAdvertListener listener);
    void Load(string placement);
    void Show(string placement);

    /// <summary>Seconds until the next advert. 0 when one is ready, or when the service can't tell.</summary>
    float GetWait() => 0;

    /// <summary>Passes on a consent setting of the player. A service that collects no data ignores it.</summary>
    void SetMetaData(string category, string key, string value) { }
}

/// <summary>Receives the answers of an <see cref="IAdvertService"/>.</summary>
public interface IAdvertListener
{
    void OnInitialized();
    void OnInitializeFailed(string message);
    void OnLoaded(string placement);
    void OnLoadFailed(string placement, string error, string message);
    void OnShowStarted(string placement);
    void OnShowClicked(string placement);

    /// <param name="isCompleted">False when the advert was skipped.</param>
    void OnShowCompleted(string placement, bool isCompleted);

    void OnShowFailed(string placement, string error, string message);
}
