using Kelmora.Foundation;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Each "Begin" starts the script anew, and so does a restart; who has read its lines need not click them away again.
public partial class MissionInstanceV2 : IRemembersLines
{
    // In so many seconds the script has passed all that was done before.
    private const float CatchUpDuration = 2;

    private HashSet<string> _readBefore = [];

    /// <summary>The script up to the last line that was read: nobody is told afterwards how it begins.</summary>
    private string _passed = "";

    private TimedEvent _scriptBegan;

    private bool IsCatchingUp => _scriptBegan.TimeSinceEvent < CatchUpDuration;

    public bool WasReadBefore(string line, bool mayComeBack) =>
        IsCatchingUp ? _readBefore.Contains(line) || _passed.Contains(line, StringComparison.Ordinal) : !mayComeBack && _readBefore.Contains(line);

    public void MarkRead(string line) => Mission.LinesRead.Add(line);

    /// <summary>What is read from now on may be said again by this run of the script.</summary>
    private void RememberLines(string script)
    {
        _readBefore = [.. Mission.LinesRead];
        var end = 0;
        foreach (var line in _readBefore)
            end = Math.Max(end, script.IndexOf(line, StringComparison.Ordinal));
        _passed = script[..end];
        _scriptBegan.Set();
    }
}
