using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The hub of all that lies over the land while it is played, and the player's hands on the land below.</summary>
internal static class PlayPage
{
    public static readonly Page<UIPlay> Page = new("UIPlay", Build);

    private static UIPlay Build(SceneObject parent)
    {
        var page = parent.AddRect(Page.Name).Fill();
        page.Active = false;
        BuildOffers(page);
        return page.Add(new UIPlay
        {
            PlayDispatcher = WorldHands.Build(page),
            BaseUnlockSprite = Icons.Beacon,
            DLG_ConfirmRef = ConfirmPage.Page.Reference,
            DLG_MessageRef = MessagePage.Page.Reference,
            BasePanel = BasePage.Page.Reference,
            ExplorePanel = ExplorePage.Page.Reference,
            CommandUI = CommandPage.Page.Reference,
            DialogueUI = SpeechPage.Page.Reference,
            EntityIcons = EntityIconsPage.Page.Reference,
            HeroEdgeMarker = HeroMarkerPage.Page.Reference,
            ToolTipUI = ToolTipPage.Page.Reference,
            ArrowIndicator = MarksPart.Arrows.Reference,
            TapIndicator = MarksPart.Taps.Reference,
            ButtonPulse = MarksPart.Pulses.Reference,
            TutorialUI = MarksPart.Finger.Reference,
            BattlePanel = BattlePage.Page.Reference,
        });
    }

    /// <summary>What is sold at what is selected.</summary>
    private static void BuildOffers(SceneObject page)
    {
        const int Rows = 6;
        const float RowHeight = 66;
        var panel = page.AddPanel("Offers").At(Corner.BR, 24, 460, 460, 128 + Rows * RowHeight);
        var offers = new PlainPanel { Panel = panel.SceneObject, Rows = new PlainPanel.Row[Rows] };
        offers.Title = panel.SceneObject.AddName("", Style.Large).At(Corner.TL, 24, 16, 400, 44);
        offers.Note = panel.SceneObject.AddNote("").At(Corner.TL, 24, 64, 412, 48);
        for (var i = 0; i < Rows; i++)
        {
            var button = panel.SceneObject.AddButton("").At(Corner.TL, 16, 116 + i * RowHeight, 428, RowHeight - 8);
            var label = button.SceneObject.AddName("").Fill(left: 20, right: 160);
            offers.Rows[i] = new(button, label, button.SceneObject.AddName("", Style.Normal, Style.Amber, Corner.R).Fill(left: 200, right: 20));
        }
        page.Add(offers);
    }
}
