using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Foundation;
using Kelmora.Menus;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Store;

/// <summary>Who is offered an advert is asked first.</summary>
public sealed class AdvertHandsTests : PlayedGame
{
    /// <summary>The question tells why it would wait.</summary>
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
    public void Who_is_up_again_is_not_asked_about_any_more()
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
