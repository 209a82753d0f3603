using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The reward of a complete mission, which the player takes with one click.</summary>
internal static class MissionPay
{
    /// <summary>
    /// A complete mission whose reward was not taken yet. That of the squad comes first, because its plate names it.
    /// </summary>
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
