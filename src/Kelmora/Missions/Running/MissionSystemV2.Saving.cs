using Kelmora.Foundation;

namespace Kelmora.Missions;

// Saved is what is complete, what is remembered of the others, and which of them the squad was on. Their scripts begin anew.
public partial class MissionSystemV2
{
    public virtual void Serialize(JBScope scope)
    {
        using (var complete = scope.CreateScope("Complete"))
            SerializeComplete(complete);
        foreach (var mission in _missions)
            if (mission is ISerializable own && FileIdExt.IsValidId(mission.FileId))
            {
                using var memory = scope.CreateScope(mission.FileId);
                own.Serialize(memory);
            }
        using (var read = scope.CreateScope("Read"))
            foreach (var mission in _missions)
                mission.SerializeMemory(read);
        using var squad = scope.CreateScope("Squad");
        var id = (Interrupted ?? World?.Squad?.Mission?.Mission)?.FileId ?? "";
        if (squad.CanReadOrWrite())
            squad.Serialize(ref id);
        if (scope.IsReading)
            Interrupted = string.IsNullOrEmpty(id) ? null : FindMissionByFileId(id);
    }

    private void SerializeComplete(JBScope complete)
    {
        Serialize(complete, _missionCompletes);
        Serialize(complete, _missionCollectable);
        // A save changes nothing: who still speaks at the end of a mission is not cut short by it.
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
        string? id = "";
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
