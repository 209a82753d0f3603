using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Hud;

// What is left when no base waits for anything.
public sealed partial class UINextStep
{
    private static bool HasAllPower(World world) =>
        world.BaseSegmentSystem?.BaseSegments is { Count: > 0 } bases && bases.TrueForAll(static segment => segment.Level + 1 >= BaseSegment.LevelCount);

    /// <summary>It stays the same until it is done.</summary>
    private static Challenge? FindChallenge(World world, Challenge? shown)
    {
        if (shown is { IsComplete: false })
            return shown;
        Challenge? nearest = null;
        foreach (var candidate in world.ChallengeSystem?.Challenges ?? [])
            if (!candidate.IsComplete && (nearest is null || candidate.GetCurrentTierProgress() > nearest.GetCurrentTierProgress()))
                nearest = candidate;
        return nearest;
    }

    /// <summary>Out in the land missions have a plate of their own.</summary>
    private static bool HasMission(World world)
    {
        var missions = world.MissionSystemV2?.ActiveMissions;
        for (var i = 0; i < missions?.Count; i++)
            if (missions[i] is { IsValid: true, Mission: { IsHidden: false } } mission && (mission.GetIsActive() || mission.GetIsComplete()))
                return true;
        return false;
    }
}
