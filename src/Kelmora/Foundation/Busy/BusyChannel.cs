namespace Kelmora.Foundation;

/// <summary>
/// Keeps presentations from overlapping: each registers its importance while it runs, and whoever wants to
/// start sees whether something more important is on.
/// </summary>
public sealed class BusyChannel
{
    private static readonly RunValue<BusyChannel> OfRun = new(static () => new());

    // Ascending, one entry per registration.
    private readonly List<int> currentBusyIds = [];

    // The highest importance at the moment of the latest release.
    private TimedEvent<int> lastBusyId;

    /// <summary>The one channel of the game, also across its restarts.</summary>
    public static BusyChannel Default => OfRun.Value;

    /// <summary>The highest importance registered, or 0.</summary>
    public int CurrentBusyId => currentBusyIds.Last();

    /// <summary>Adds or releases one registration; releasing what is not registered does nothing.</summary>
    public void Register(int id, bool enable)
    {
        if (id <= 0)
            return;

        var index = 0;
        while (index < currentBusyIds.Count && currentBusyIds[index] < id)
            index++;

        if (enable)
        {
            currentBusyIds.Insert(index, id);
        }
        else if (index < currentBusyIds.Count && currentBusyIds[index] == id)
        {
            lastBusyId.Set(CurrentBusyId);
            currentBusyIds.RemoveAt(index);
        }
    }

    /// <summary>How long this importance has been free to start, as far as the latest release tells.</summary>
    public float EstimateTimeSince(int importance)
    {
        if (CurrentBusyId > importance)
            return 0;
        return lastBusyId.Value > importance ? lastBusyId.TimeSinceEvent : float.MaxValue;
    }
}
