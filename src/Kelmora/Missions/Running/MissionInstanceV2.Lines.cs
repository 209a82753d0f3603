using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Each "Begin" starts the script anew, and so does a restart; who has read its lines need not click them away again.
public partial class MissionInstanceV2 : IRemembersLines
{
    private HashSet<string> _readBefore = [];

    public bool WasReadBefore(string line) => _readBefore.Contains(line);

    public void MarkRead(string line) => Mission.LinesRead.Add(line);

    /// <summary>What is read from now on may be said again by this run of the script.</summary>
    private void RememberLines() => _readBefore = [.. Mission.LinesRead];
}
