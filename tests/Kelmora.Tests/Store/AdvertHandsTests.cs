using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Foundation;
using Kelmora.Menus;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Store;

/// <summary>The player is always asked before an advert is shown.</summary>
public sealed class AdvertHandsTests : PlayedGame
{
    /// <summary>The question says what the fusing would wait for.</summary>
    [Fact]
    public void The_Polisher_asks_before_an_advert_as_the_turret_store_does()
    {
        AuthoredGame.LightFirstBase();
        Game.RunUntil(() => Shore.IsPowered && BusyChannel.Default.CurrentBusyId <= 0, 60);
        var slot = Shore.Slots.OfType<ESlotBuilding>().First(static slot => slot.CanBuild(Buildings.Find(Buildings.Polisher)));
        Play.World!.Selection!.SelectEntity((EBuilding)slot.ForceBuild(Buildings.Find(Buildings.Polisher), enableConstruction: false).Instance!, append: false);
        Game.Run(1);
        Hands.Click(Hud.SceneObject.GetBelow<UIBPanelAdwatch>()!.WatchButton!, 1);
        Assert.True(AuthoredGame.IsShown("DLG_Confirm"));
    }

    [Fact]
    public void The_question_closes_when_the_fallen_soldier_is_up_again()
    {
        var hero = Play.World!.Soldier!;
        hero.DeltaHitPoints(-1000);
        Game.Run(1);
        Hud.ExplorePanel!.ResolveObject()!.BeginAdwatchRespawn();
        Game.Run(1);
        Assert.True(AuthoredGame.IsShown("DLG_Confirm"));
        hero.ForceRespawn();
        Game.Run(1);
        Assert.False(AuthoredGame.IsShown("DLG_Confirm"));
    }
}
