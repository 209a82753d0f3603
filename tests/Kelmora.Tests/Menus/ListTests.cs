using Kelmora.Engine.Interface;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Tests.Menus;

/// <summary>The rows that lists leave out, and the notches that they mark.</summary>
public sealed class ListTests : TestWorld
{
    [Theory]
    [InlineData("wwc", -1, "012")]
    [InlineData("wwc", 2, "02")]
    [InlineData("wwcc", 2, "32")]
    [InlineData("cwwc", 2, "03")]
    [InlineData("ccc", 2, "01")]
    [InlineData("www", 0, "")]
    public void Missions_that_wait_for_their_reward_replace_others_in_a_short_list(string states, int limit, string shown)
    {
        var all = new List<MissionInstanceV2>();
        foreach (var state in states)
        {
            all.Add(new(null, Add<MissionV2>()));
            if (state == 'c')
                all[^1].ForceCompleteMission();
        }
        var listed = new List<MissionInstanceV2>(all);
        UIMissionsList.LimitMissions(listed, limit);
        Assert.Equal(shown, string.Concat(listed.Select(mission => all.IndexOf(mission))));
    }

    [Theory]
    [InlineData(0, "----------")]
    [InlineData(3, "111-------")]
    [InlineData(10, "1111111111")]
    [InlineData(13, "2221111111")]
    [InlineData(20, "2222222222")]
    public void The_second_ten_tiers_cover_the_first(int bought, string notches)
    {
        Sprite first = Shape(), second = Shape(), open = Shape();
        var strip = new UIStoreLevelNotches { Sprite_Purchased = first, Sprite_Purchased2 = second, Sprite_Available = open };
        var drawn = Enumerable.Range(0, 10).Select(i => strip.GetSprite(i, bought, int.MaxValue));
        Assert.Equal(notches, string.Concat(drawn.Select(sprite => sprite == first ? '1' : sprite == second ? '2' : '-')));

        static Sprite Shape() => new DrawnSprite(new(1), static _ => { });
    }
}
