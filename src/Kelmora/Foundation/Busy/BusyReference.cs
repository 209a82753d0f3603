namespace Kelmora.Foundation;

/// <summary>
/// The authored importance of a presentation. Awaiting it waits until nothing more important runs.
/// </summary>
public sealed partial class BusyReference : Asset
{
    /// <summary>Names the channel for authors; there is only the default one.</summary>
    public string ChannelName = "Default";

    public int Importance;

    private static BusyChannel Channel => BusyChannel.Default;

    /// <summary>Nothing more important runs; something equally important may.</summary>
    public bool IsReady => Importance >= Channel.CurrentBusyId;

    /// <summary>More important than all that runs.</summary>
    public bool IsNoContest => Importance > Channel.CurrentBusyId;

    public Busy CreateBusy() => new(Importance, Channel);

    public float GetTimeSinceReady() => Channel.EstimateTimeSince(Importance);

    public Awaiter GetAwaiter() => new(this);
}
