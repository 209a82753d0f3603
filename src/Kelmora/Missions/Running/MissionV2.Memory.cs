using Kelmora.Foundation;

namespace Kelmora.Missions;

// What is remembered of it until it ends, also by the save.
public partial class MissionV2
{
    /// <summary>Somebody has been on it.</summary>
    public bool WasTakenUp { get; internal set; }

    /// <summary>What people have said for it and the player has read.</summary>
    internal HashSet<string> LinesRead { get; } = [];

    internal void Forget()
    {
        WasTakenUp = false;
        LinesRead.Clear();
    }

    internal void SerializeMemory(JBScope scope)
    {
        if (!FileIdExt.IsValidId(FileId) || scope.IsWriting && LinesRead.Count == 0 && !WasTakenUp)
            return;
        using var memory = scope.CreateScope(FileId);
        string? text;
        if (memory.IsWriting)
        {
            foreach (var line in LinesRead)
            {
                text = line;
                memory.Serialize(ref text);
            }
            text = "";
            memory.Serialize(ref text);
        }
        else
        {
            Forget();
            for (text = null; memory.CanReadOrWrite() && memory.Serialize(ref text) && !string.IsNullOrEmpty(text);)
                LinesRead.Add(text);
        }
        var wasTakenUp = WasTakenUp;
        if (memory.CanReadOrWrite())
            memory.Serialize(ref wasTakenUp);
        WasTakenUp = wasTakenUp;
    }
}
