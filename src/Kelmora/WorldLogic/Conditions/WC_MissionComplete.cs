/*
 * Looks up a mission by name and asks the mission system whether it is complete. Listening hooks
 * the mission's own completion event, so a mission that can't be found is not followed.
 */
using Kelmora.Missions;

namespace Kelmora.WorldLogic;

/// <summary>True when a mission is complete.</summary>
public sealed class WC_MissionComplete : WorldCondition
{
    /// <summary>The name of the mission's object.</summary>
    public string MissionName = "";

    private MissionV2? _mission;

    public override Result GetResult(World world) =>
        FindMission() is { } mission && world.MissionSystemV2?.GetIsMissionComplete(mission) == true;

    protected override void BindListener(bool enable)
    {
        if (FindMission() is not { } mission)
            return;
        if (enable)
            mission.OnComplete += NotifyValueChanged;
        else
            mission.OnComplete -= NotifyValueChanged;
    }

    private MissionV2? FindMission()
    {
        // Kept once found, so that binding and unbinding reach the same mission; a failed search
        // is repeated and logged on each call.
        _mission ??= World?.MissionSystemV2?.FindMission(MissionName);
        if (_mission is null)
            Log.Error($"Failed to find mission {MissionName}", this);
        return _mission;
    }
}
