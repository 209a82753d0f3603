using Kelmora.Foundation;

namespace Kelmora.Missions;

// What is remembered of a mission until it ends, also in a saved game.
public partial class MissionV2
{
    /// <summary>True when the squad has been on the mission.</summary>
    public bool WasTakenUp { get; internal set; }

    /// <summary>The lines that the player has read, and the names of the groups of sleepers that he has seen to.</summary>
    internal HashSet<string> Past { get; } = [];

    /// <summary>A bit for each task that is done.</summary>
    internal uint TasksDone { get; set; }

    /// <summary>True when there is anything to remember.</summary>
    internal bool HasMemory => WasTakenUp || TasksDone != 0 || Past.Count > 0;

    internal void Forget()
    {
        WasTakenUp = false;
        TasksDone = 0;
        Past.Clear();
    }

    internal void SerializeMemory(JBScope memory)
    {
        var state = TasksDone << 1 | (WasTakenUp ? 1u : 0);
        string? text;
        if (memory.IsWriting)
        {
            foreach (var moment in Past)
            {
                text = moment;
                memory.Serialize(ref text);
            }
            text = "";
            memory.Serialize(ref text);
            memory.Serialize(ref state);
            return;
        }
        Forget();
        for (text = null; memory.CanReadOrWrite() && memory.Serialize(ref text) && !string.IsNullOrEmpty(text);)
            Past.Add(text);
        state = 0;
        memory.TrySerialize(ref state);
        WasTakenUp = (state & 1) != 0;
        // A mission that leads the player by the hand finds out itself how far he is.
        TasksDone = NeedsSquad ? state >> 1 : 0;
    }
}
