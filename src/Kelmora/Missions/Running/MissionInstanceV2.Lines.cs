using Kelmora.WorldLogic;

namespace Kelmora.Missions;

// Nobody has to click a line away twice.
public partial class MissionInstanceV2 : IScriptOwner
{
    /// <summary>The script up to the last line that was read before it began: nobody is told afterwards how it begins.</summary>
    private string _passed = "";

    /// <summary>Somebody has read a word of it since the game was started.</summary>
    private bool _isTold;

    public bool WasRead(string line) => Mission.LinesRead.Contains(line) || _passed.Contains(line, StringComparison.Ordinal);

    public void MarkRead(string line)
    {
        _isTold = true;
        Mission.LinesRead.Add(line);
    }

    private void RememberLines(string script)
    {
        var end = 0;
        foreach (var line in Mission.LinesRead)
            end = Math.Max(end, script.IndexOf(line, StringComparison.Ordinal));
        _passed = script[..end];
    }
}
