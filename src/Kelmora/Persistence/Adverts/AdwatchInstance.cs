namespace Kelmora.Persistence;

/// <summary>Whether an advert was watched to its end.</summary>
public readonly record struct AdwatchResult(bool IsSuccess);

/// <summary>One request to watch an advert.</summary>
public sealed class AdwatchInstance
{
    public Action? Continuation;

    public AdwatchResult Result { get; private set; }
    public bool HasResult { get; private set; }

    /// <summary>Takes the result of the advert. Only the first call counts.</summary>
    public void NotifyResult(AdwatchResult result)
    {
        if (HasResult)
            return;
        Result = result;
        HasResult = true;
        Continuation?.Invoke();
    }
}
