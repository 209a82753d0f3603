using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Each "Begin" starts the script anew; who has read its lines need not click them away again.
public partial class MissionInstanceV2 : IRemembersLines
{
    private readonly HashSet<string> _readBefore = [];
    private readonly HashSet<string> _readNow = [];

    public bool WasReadBefore(string line)
    {
        // Once: a script that comes back to a line has a reason to say it.
        if (!_readBefore.Remove(line))
            return false;
        MarkRead(line);
        return true;
    }

    public void MarkRead(string line) => _readNow.Add(line);

    private void RememberLines()
    {
        _readBefore.UnionWith(_readNow);
        _readNow.Clear();
    }
}
