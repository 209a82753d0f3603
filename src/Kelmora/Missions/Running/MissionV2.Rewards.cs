using Kelmora.Mathematics;

namespace Kelmora.Missions;

// The rewards of a mission. The same place in the list of missions always gives the same ones.
public partial class MissionV2
{
    private const uint FirstSeed = 62;

    public void GetRewards(List<MissionReward> rewards)
    {
        if (Difficulty <= 0)
            return;
        var random = RandomSequence.Step(RandomSequence.Hash((uint)Transform.SiblingIndex + FirstSeed));
        for (var i = 0; i < Difficulty; i++)
        {
            var reward = i > 0 ? null : RewardOverride ?? (IsExploreMission ? System?.DefaultExploreReward : System?.DefaultBaseReward);
            if (reward is null && System is { RewardPool: { Count: > 0 } pool })
            {
                reward = pool[(int)((ulong)pool.Count * random >> 32)];
                random = RandomSequence.Step(random);
            }
            if (reward is not null)
                rewards.Add(reward);
        }
    }
}
