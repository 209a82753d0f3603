using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>What a complete mission pays. Whoever presses where it is offered gets it there and then.</summary>
internal static class MissionPay
{
    /// <summary>One that is complete, and not paid yet: that of the squad first, which its plate names.</summary>
    public static MissionInstanceV2? Find(World? world)
    {
        var missions = world?.MissionSystemV2;
        if (world?.Squad?.Mission is { } own && missions?.GetMissionIsClaimable(own) == true)
            return own;
        for (var i = 0; i < missions?.ActiveMissions.Count; i++)
            if (missions.ActiveMissions[i] is { } mission && missions.GetMissionIsClaimable(mission))
                return mission;
        return null;
    }

    public static string Describe(MissionV2 mission)
    {
        var rewards = new List<MissionReward>();
        mission.GetRewards(rewards);
        return string.Concat(rewards.ConvertAll(static reward => reward.IconStr)).Trim();
    }

    public static void Take(MissionInstanceV2 mission)
    {
        if (mission.System is not { } missions)
            return;
        missions.ClaimMissionReward(mission);
        missions.Sound_MissionClaim.PlayOrNull();
    }
}
