using Kelmora.Store;

namespace Kelmora.Missions;

/// <summary>What a mission pays: one reward for each point of its difficulty.</summary>
public class MissionReward : Asset
{
    private const float Interval = 0.1f;

    public ResourceSet Resource;

    /// <summary>The icon shown behind the amount in the list of missions.</summary>
    public string? IconStr;

    /// <param name="index">The index among the rewards of the mission.</param>
    public void Deliver(Play play, int index)
    {
        play.Deliver(Resource);
        play.DisplayDeliver(Resource, null, index * Interval);
    }
}
