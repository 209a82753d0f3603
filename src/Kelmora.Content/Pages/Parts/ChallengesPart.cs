/*
 * Builds the challenges page of the main menu, with a button to the achievements and a scrolling
 * grid of cards. Build sets up the page and gives the card from BuildCard to a UIChallenges as its
 * template. That card carries all the texts and images that a UIChallengeItem fills in.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The challenges in the main menu, as cards in two columns.</summary>
internal static class ChallengesPart
{
    private const float Padding = MenuPages.Padding;
    private const float Width = 458;
    private const float Height = 144;
    private const float TextLeft = 100;

    /// <summary>
    /// A ColourSet made for prices serves for progress here, so its names don't describe the states
    /// of a challenge.
    /// </summary>
    private static readonly ColourSet Progress = new() { Name = "Challenge", Normal = Style.Lamp, Unaffordable = Style.Ink, Disabled = Style.Faint };

    public static UIMenuChallenges Build(SceneObject menu)
    {
        var page = menu.AddMenuPage<UIMenuChallenges>("UIMenuChallenges", "Challenges", out var panel);
        var achievements = panel.AddButton("Achievements").At(Corner.TR, Padding, 16, 260, Style.TouchHeight);
        // The press doesn't wait for the task, so nothing here learns when it ends.
        achievements.Clicked += () => page.OpenAchievements().Forget();

        var list = panel.AddList<ScrollView, GridLayout>("List").Fill(Padding, Padding, Padding, 116);
        var cards = list.Content!.SceneObject;
        var grid = cards.Get<GridLayout>()!;
        grid.CellSize = new(Width, Height);
        grid.Columns = 2;
        list.SceneObject.Add(new UIChallenges { ItemTemplate = BuildCard(cards) });
        return page;
    }

    private static UIChallengeItem BuildCard(SceneObject list)
    {
        var card = list.AddWell("Challenge").SceneObject;
        // Only a template, so it stays hidden.
        card.Active = false;
        var icon = card.AddIcon(Icons.Challenge).At(Corner.TL, 14, 14, 72, 72);
        var cup = card.AddIcon(Icons.Challenge).At(Corner.TR, 14, 14, 32, 32);
        // The cup has a material of its own, so tinting it leaves the other icons alone.
        cup.Material = new Material("Grayscale");
        cup.Material.SetColor("_Color", Style.Lamp);
        var name = card.AddName("{{Name}}").At(Corner.TL, TextLeft, 10, 300, 40);
        var text = card.AddNote("{{Counted}}").At(Corner.TL, TextLeft, 50, Width - TextLeft - 14, 58);
        var count = card.AddName("{{CTier}} / {{TTier}}", Style.Small, Style.Quiet, Corner.R).At(Corner.BR, 14, 5, 110, 32);
        var progress = card.AddProgress(Style.Lamp);
        // The bar ends at 14 + (458 - 152) = 320 and the count starts at 458 - 14 - 110 = 334, so
        // 14 stay free between them. A change to either width must keep them apart.
        progress.SceneObject.At(Corner.BL, 14, 14, Width - 152, 14);
        var item = card.Add(new UIChallengeItem
        {
            DynamicText = new(name, text, count), Icon = icon, ColorItems = [icon], GrayscaleItems = [cup], SLDProgress = progress, Colours = Progress,
        });
        card.Add(new UIHint { Item = item });
        return item;
    }
}
