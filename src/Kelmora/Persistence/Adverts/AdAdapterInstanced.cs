namespace Kelmora.Persistence;

/// <summary>
/// Serves one request to watch an advert at a time. The result of an advert that no request waits for is kept for the
/// next request.
/// </summary>
public class AdAdapterInstanced : AdAdapter
{
    private readonly List<AdwatchResult> _awaitedResults = [];
    private AdwatchInstance? _instance;

    public bool HasAwaitedResult => _awaitedResults.Count > 0;

    public override void DisplayAd(AdwatchInstance watch) => BeginInstance(watch);

    protected virtual void BeginInstance(AdwatchInstance watch)
    {
        var replaced = _instance;
        _instance = watch;
        replaced?.NotifyResult(default);
    }

    protected virtual void NotifyResult(AdwatchResult result)
    {
        if (_instance is { } served)
        {
            _instance = null;
            served.NotifyResult(result);
            return;
        }
        Log.Error("Adwatch was not acknowledged");
        if (result.IsSuccess)
            _awaitedResults.Add(result);
    }

    protected bool ReplayAwaitedResult()
    {
        if (!HasAwaitedResult)
            return false;
        var result = _awaitedResults[0];
        _awaitedResults.RemoveAt(0);
        NotifyResult(result);
        return true;
    }
}
