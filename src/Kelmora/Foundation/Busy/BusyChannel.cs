namespace Kelmora.Foundation;

/// <summary>
/// Keeps presentations from overlapping: each registers its importance while it runs, and whoever wants to
/// start sees whether something more important is on.
/// </summary>
public sealed class BusyChannel
{
    private static readonly RunValue<BusyChannel> OfRun = new(static () => new());

    // Ascending, one entry per registration.
    private readonly List<int> _currentBusyIds = [];

    // The highest importance at the moment of the latest release.
    private TimedEvent<int> _lastBusyId;

    /// <summary>The one channel of the game, also across its restarts.</summary>
    public static BusyChannel Default => OfRun.Value;

    /// <summary>The highest importance registered, or 0.</summary>
    public int CurrentBusyId => _currentBusyIds.Last();

    /// <summary>Adds or releases one registration; releasing what is not registered does nothing.</summary>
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

    /// <summary>How long this importance has been free to start, as far as the latest release tells.</summary>
    public float EstimateTimeSince(int importance)
    {
        if (CurrentBusyId > importance)
            return 0;
        return _lastBusyId.Value > importance ? _lastBusyId.TimeSinceEvent : float.MaxValue;
    }
}
