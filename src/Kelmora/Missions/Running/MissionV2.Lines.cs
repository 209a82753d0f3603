using Kelmora.Foundation;

namespace Kelmora.Missions;

public partial class MissionV2
{
    /// <summary>What people have said for it and the player has read, until it ends.</summary>
    internal HashSet<string> LinesRead { get; } = [];

    internal void SerializeLines(JBScope scope)
    {
        if (!FileIdExt.IsValidId(FileId) || scope.IsWriting && LinesRead.Count == 0)
            return;
        using var lines = scope.CreateScope(FileId);
        if (lines.IsWriting)
        {
            foreach (var line in LinesRead)
            {
                string? text = line;
                lines.Serialize(ref text);
            }
            return;
        }
        LinesRead.Clear();
        for (string? text = null; lines.CanReadOrWrite() && lines.Serialize(ref text) && !string.IsNullOrEmpty(text);)
            LinesRead.Add(text);
    }
}
