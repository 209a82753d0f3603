namespace Kelmora.Foundation;

/// <summary>
/// The importance of a presentation, set by its author. Awaiting it waits until nothing more important is running.
/// </summary>
public sealed partial class BusyReference : Asset
{
    /// <summary>The name of the channel. It has no effect, because there is only the default channel.</summary>
    public string ChannelName = "Default";

    public int Importance;

    private static BusyChannel Channel => BusyChannel.Default;

    /// <summary>True when nothing more important is running. Something equally important may be.</summary>
    public bool IsReady => Importance >= Channel.CurrentBusyId;

    /// <summary>True when everything that is running is less important.</summary>
    public bool IsNoContest => Importance > Channel.CurrentBusyId;

    public Busy CreateBusy() => new(Importance, Channel);

    public float GetTimeSinceReady() => Channel.EstimateTimeSince(Importance);

    public Awaiter GetAwaiter() => new(this);
}
