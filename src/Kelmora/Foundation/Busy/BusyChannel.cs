namespace Kelmora.Foundation;

/// <summary>
/// Keeps presentations from overlapping. Each registers its importance while it runs, and another one starts only when
/// nothing more important is running.
/// </summary>
public sealed class BusyChannel
{
    private static readonly RunValue<BusyChannel> OfRun = new(static () => new());

    // The importance of each running presentation, in ascending order.
    private readonly List<int> _currentBusyIds = [];

    // The highest importance that was registered just before the latest release.
    private TimedEvent<int> _lastBusyId;

    /// <summary>The channel that all presentations of the game share.</summary>
    public static BusyChannel Default => OfRun.Value;

    /// <summary>The highest importance of all running presentations, or 0 when none is running.</summary>
    public int CurrentBusyId => _currentBusyIds.Last();

    /// <summary>
    /// Registers or releases one presentation of this importance. Releasing one that isn't registered does nothing.
    /// </summary>
    public void Register(int id, bool enable)
    {
        if (id <= 0)
            return;

        var index = 0;
        while (index < _currentBusyIds.Count && _currentBusyIds[index] < id)
            index++;

        if (enable)
        {
            _currentBusyIds.Insert(index, id);
        }
        else if (index < _currentBusyIds.Count && _currentBusyIds[index] == id)
        {
            _lastBusyId.Set(CurrentBusyId);
            _currentBusyIds.RemoveAt(index);
        }
    }

    /// <summary>
    /// Seconds since something more important was running. An estimate, because only the latest release is remembered.
    /// </summary>
    public float EstimateTimeSince(int importance)
    {
        if (CurrentBusyId > importance)
            return 0;
        return _lastBusyId.Value > importance ? _lastBusyId.TimeSinceEvent : float.MaxValue;
    }
}
