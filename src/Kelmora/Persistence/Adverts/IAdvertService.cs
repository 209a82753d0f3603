namespace Kelmora.Persistence;

/// <summary>Shows adverts that were loaded before. It answers through the listener, on the main thread.</summary>
public interface IAdvertService
{
    void Initialise(bool testMode, IAdvertListener listener);
    void Load(string placement);
    void Show(string placement);

    /// <summary>Seconds to the next advert; 0 when there is one, or nobody knows.</summary>
    float GetWait() => 0;

    /// <summary>Takes in what the player allows. A service that knows nothing of him has no use for it.</summary>
    void SetMetaData(string category, string key, string value) { }
}

/// <summary>Hears what became of what it asked an <see cref="IAdvertService"/> for.</summary>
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
