using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Menus;

/// <summary>The way into the main menu, and its effect on the world.</summary>
public sealed class MainMenuHandsTests : PlayedGame
{
    [Fact]
    public void The_world_stands_still_behind_the_main_menu()
    {
        AuthoredGame.LightFirstBase();
        Game.Run(5);
        Shore.World!.UpgradeSystem!.BeginUpgrade(Shore, 1);
        Hands.Hold(Key.Escape);
        var before = Look();
        Game.Run(100);
        Assert.Equal(before, Look());
        Hands.Hold(Key.Escape);
        Game.Run(1);
        var after = Look();
        Assert.InRange(after.Day - before.Day, 0, 2);
        Assert.True(after.Coins > before.Coins, "Wages must be paid again once the menu is closed.");

        // An upgrade goes by the calendar, also behind the menu.
        Assert.Equal(before.Level + 1, after.Level);

        static (float Day, double Coins, int Level) Look() => (Play.World!.TimeOfDay!.Time, AuthoredGame.Coins, Shore.Level);
    }

    [Fact]
    public void Further_presses_on_the_menu_button_do_not_sign_the_player_out()
    {
        var key = Below(Root).First(button => button.SceneObject.Name == "Menu");
        Hands.Click(key, 0.25);
        Assert.True(Root.IsLandCovered);
        Hands.Click(key, 1);
        Hands.Click(key, 1);
        Assert.Equal((true, true), (Kelmora.Persistence.GamesService.IsLoggedIn, Root.IsLandCovered));

        static List<Button> Below(Component page)
        {
            var buttons = new List<Button>();
            page.GetBelow(buttons);
            return buttons;
        }
    }
}
