using Kelmora.Foundation;

namespace Kelmora.Missions;

// Saves which missions are complete, what is remembered of the others, and which one the squad was on. The scripts begin anew.
public partial class MissionSystemV2
{
    private const string MemoryPart = "Read";
    private const string SquadPart = "Squad";

    public virtual void Serialize(JBScope scope)
    {
        using (var complete = scope.CreateScope("Complete"))
            SerializeComplete(complete);
        if (!scope.IsWriting)
        {
            ReadParts(scope);
            return;
        }
        foreach (var mission in _missions)
            if (mission is ISerializable own && FileIdExt.IsValidId(mission.FileId))
            {
                using var part = scope.CreateScope(mission.FileId);
                own.Serialize(part);
            }
        using (var read = scope.CreateScope(MemoryPart))
            foreach (var mission in _missions)
                if (mission.HasMemory && FileIdExt.IsValidId(mission.FileId))
                {
                    using var memory = read.CreateScope(mission.FileId);
                    mission.SerializeMemory(memory);
                }
        using var squad = scope.CreateScope(SquadPart);
        var id = (Interrupted ?? World?.Squad?.Mission?.Mission)?.FileId ?? "";
        squad.Serialize(ref id);
    }

    /// <summary>Reads the parts in the order of the save, and finds each mission by its whole id: another version may have other missions, in another order.</summary>
    private void ReadParts(JBScope scope)
    {
        foreach (var mission in _missions)
            mission.Forget();
        Interrupted = null;
        while (true)
        {
            using var part = scope.ReadScope(null);
            switch (part.Name)
            {
                case null:
                    return;
                case MemoryPart:
                    ReadMemories(part);
                    break;
                case SquadPart when part.CanReadOrWrite():
                    var id = "";
                    part.Serialize(ref id);
                    Interrupted = string.IsNullOrEmpty(id) ? null : FindMissionByFileId(id);
                    break;
                default:
                    (FindMissionByFileId(part.Name) as ISerializable)?.Serialize(part);
                    break;
            }
        }
    }

    private void ReadMemories(JBScope scope)
    {
        while (true)
        {
            using var memory = scope.ReadScope(null);
            if (!memory.IsValid)
                return;
            FindMissionByFileId(memory.Name!)?.SerializeMemory(memory);
        }
    }

    private void SerializeComplete(JBScope complete)
    {
        Serialize(complete, _missionCompletes);
        Serialize(complete, _missionCollectable);
        // Saving must change nothing: a character who still speaks at the end of a mission must not be cut short.
        if (complete.IsWriting)
            return;
        foreach (var mission in _missions)
        {
            if (!_missionCollectable.Contains(mission))
                continue;
            if (GetMissionInstance(mission) is { } instance)
                instance.ForceCompleteMission();
            else
                BeginMission(mission, MissionInstanceV2.MissionStates.CompleteEnded);
        }
    }

    /// <summary>Writes or reads a set of missions: ids one after the other, up to an empty one.</summary>
    private void Serialize(JBScope scope, HashSet<MissionV2> set)
    {
        var id = "";
        if (scope.IsWriting)
        {
            foreach (var mission in _missions)
            {
                if (!set.Contains(mission) || !FileIdExt.IsValidId(mission.FileId))
                    continue;
                id = mission.FileId;
                scope.SerializeB128(ref id);
            }
            id = "";
            scope.SerializeB128(ref id);
            return;
        }
        set.Clear();
        while (scope.CanReadOrWrite() && scope.SerializeB128(ref id) && !string.IsNullOrEmpty(id))
        {
            if (FindMissionByFileId(id) is not { } mission)
            {
                Log.Error($"Failed to find mission {id}");
                continue;
            }
            set.Add(mission);
            EndMission(GetMissionInstance(mission));
        }
    }
}
