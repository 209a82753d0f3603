using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

public sealed class StoryTests
{
    [Fact]
    public void Whoever_does_what_he_is_told_comes_from_the_shore_to_the_first_held_wave()
    {
        using var game = new AuthoredGame();
        game.Start();
        var hand = new StoryHand(game);
        Assert.Equal(("landing", "walk"), StoryHand.Goal);
        Assert.True(hand.Complete("landing", 90) > 9, "The boat has to land first.");
        hand.Complete("beacon", 60);
        Assert.Equal(0, AuthoredGame.Play.Configuration.DisableMusicRef);
        hand.Complete("first-shift", 600);
        Assert.Equal(1, StoryHand.Shore.Level);

        // What it pays is fetched once.
        var beacon = StoryHand.Missions.GetMissionInstance(StoryHand.Missions.FindMission("beacon"))!;
        Assert.Equal(MissionInstanceV2.MissionStates.CompleteEnded, beacon.State);
        var coins = AuthoredGame.Coins;
        StoryHand.Missions.ClaimMissionReward(beacon);
        StoryHand.Missions.ClaimMissionReward(beacon);
        Assert.Equal(coins + 100, AuthoredGame.Coins, 1e-6);
        Assert.Null(StoryHand.Missions.GetMissionInstance(beacon.Mission));
        Assert.Empty(game.Log.Errors);
    }
}
