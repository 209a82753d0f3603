using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Menus;

public sealed class KitTests
{
    [Fact]
    public void A_bought_firework_is_taken_in_hand_placed_and_used_up_once()
    {
        using var game = new AuthoredGame();
        game.Start();
        // The boat has to land first.
        game.Run(13, 20);
        var play = AuthoredGame.Play;
        var firework = Assets.Find<Ability>("Firework")!;
        var bag = play.GetStore(Play.StoreTypes.Inventory)!;
        AuthoredGame.Game.PlayUI!.SetViewMode(UIPlay.ViewModes.Explore);
        var kit = Scenes.FindObject("UIExplorePanel")!.Get<UIExplorePanel>()!.QSPanels[0];
        game.RunUntil(() => kit.IsLive, 30);
        game.Run(0.2);
        Assert.False(kit.GetHasItems());
        // Rings that ask for a press on the land keep clear of the kit.
        var rings = AuthoredGame.Game.PlayUI.TapIndicator!.ResolveObject()!;
        game.RunUntil(() => rings.FreeArea!.Rect.Height > 0, 5);
        var canvas = kit.GetAbove<Canvas>()!;
        Expect.AtLeast(canvas.ScreenRect(rings.FreeArea!).YMin, canvas.ScreenRect((RectTransform)kit.Transform).YMax);

        bag.ForcePurchase(firework);
        bag.ForcePurchase(firework);
        game.Run(0.2);
        kit.SelectItem(kit.FindUIItem(firework)!);
        Assert.Same(firework, play.AbilityManager!.ActiveAbility);
        play.AbilityManager.Submit();
        Assert.Equal((1, null), (bag.GetPurchase(firework).TiersPurchased, play.AbilityManager.ActiveAbility));

        kit.Toggleable!.ToggleAbility();
        kit.Toggleable.ToggleAbility();
        Assert.Equal((1, null), (bag.GetPurchase(firework).TiersPurchased, play.AbilityManager.ActiveAbility));

        // A press on the button takes the thing that it shows, and puts it away again.
        foreach (var taken in (Ability?[])[firework, null])
        {
            kit.OnPointerDown(new PointerEvent(-1, MouseButton.Left));
            kit.OnPointerUp(new PointerEvent(-1, MouseButton.Left));
            Assert.Same(taken, play.AbilityManager.ActiveAbility);
        }

        // A click on the thing in the bag does the same.
        AuthoredGame.Game.PlayUI.CommandUI!.ResolveObject()!.SceneObject.GetBelow<UIInventory>(includeOff: true)!.SelectItem(kit.FindUIItem(firework)!);
        Assert.Same(firework, play.AbilityManager.ActiveAbility);

        // When the last firework is used up, the button shows another thing.
        play.AbilityManager.Submit();
        game.Run(0.2);
        Assert.Equal((null, "No kit yet", true), (kit.Selected.Item, ((Text)kit.Text!).Value, kit.EmptyHint!.Enabled));
        bag.ForcePurchase(firework);
        var (thermos, torch) = (Assets.Find<Ability>("Thermos")!, Assets.Find<Ability>("Sky torch")!);
        bag.ForcePurchase(thermos);
        bag.ForcePurchase(torch);
        game.Run(0.2);
        Assert.Same(firework, kit.Selected.Item);
        bag.ConsumePurchase(firework);
        game.Run(0.2);
        Assert.Same(thermos, kit.Selected.Item);

        // What costs gems comes to hand only when the player takes it, each time anew.
        bag.ConsumePurchase(thermos);
        game.Run(0.2);
        Assert.Equal((null, true), (kit.Selected.Item, kit.GetHasItems()));
        kit.SelectItem(kit.FindUIItem(torch)!);
        Assert.Same(torch, play.AbilityManager.ActiveAbility);
        play.AbilityManager.Cancel();
        bag.ConsumePurchase(torch);
        game.Run(0.2);
        bag.ForcePurchase(torch);
        game.Run(0.2);
        Assert.Null(kit.Selected.Item);

        // With six the player can buy no more, but he still has them at hand.
        for (var i = 0; i < 6; i++)
            bag.ForcePurchase(firework);
        play.Deliver(firework.GetTier(0).Cost);
        game.Run(0.2);
        Assert.Equal((false, true), (bag.BeginPurchase(firework).GetResult().IsSuccess, kit.FindUIItem(firework) is not null));
        bag.ConsumePurchase(firework);
        Assert.True(bag.BeginPurchase(firework).GetResult().IsSuccess);
        Assert.Empty(game.Log.Errors);
    }
}
