using Kelmora.Foundation;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Each "Begin" starts the script anew, and so does a restart; who has read its lines need not click them away again.
public partial class MissionInstanceV2 : IRemembersLines
{
    // In so many seconds the script has passed all that was done before.
    private const float CatchUpDuration = 2;

    private HashSet<string> _readBefore = [];
    private TimedEvent _scriptBegan;

    public bool WasReadBefore(string line, bool mayComeBack) =>
        _readBefore.Contains(line) && (!mayComeBack || _scriptBegan.TimeSinceEvent < CatchUpDuration);

    public void MarkRead(string line) => Mission.LinesRead.Add(line);

    /// <summary>What is read from now on may be said again by this run of the script.</summary>
    private void RememberLines()
    {
        _readBefore = [.. Mission.LinesRead];
        _scriptBegan.Set();
    }
}
