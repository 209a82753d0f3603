/*
 * Builds the root page of play, a UIPlay that holds the references to the other pages and marks
 * shown over the land. Page keeps the name and the Build method, and Build makes the hidden
 * full-size rectangle and fills in the references. The dispatcher of the player's input is the
 * exception: WorldHands builds it right into this page.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>
/// The page below which everything lies that covers the land during play. It also handles the player's input on the
/// land.
/// </summary>
internal static class PlayPage
{
    /// <summary>
    /// Build reads the name back from this field, so it can't run before the field is set.
    /// </summary>
    public static readonly Page<UIPlay> Page = new("UIPlay", Build);

    private static UIPlay Build(SceneObject parent)
    {
        var page = parent.AddRect(Page.Name).Fill();
        page.Active = false;
        // The initializer runs before Add, so WorldHands.Build gets a page that has no UIPlay on
        // it yet.
        return page.Add(new UIPlay
        {
            PlayDispatcher = WorldHands.Build(page),
            BaseUnlockSprite = Icons.Beacon,
            DLG_ConfirmRef = ConfirmPage.Page.Reference,
            DLG_MessageRef = MessagePage.Page.Reference,
            DLG_LoreCache = MessagePage.Journal.Reference,
            DLG_ItemInfoBoxRef = NoticePage.Item.Reference,
            DLG_ItemInfoBoxTinyRef = NoticePage.Tiny.Reference,
            PremiumStoreUI = PremiumPage.Page.Reference,
            BasePanel = BasePage.Page.Reference,
            ExplorePanel = ExplorePage.Page.Reference,
            CinematicView = StoryPage.Page.Reference,
            CommandUI = CommandPage.Page.Reference,
            DialogueUI = SpeechPage.Page.Reference,
            EntityIcons = EntityIconsPage.Page.Reference,
            HeroEdgeMarker = HeroMarkerPage.Page.Reference,
            ToolTipUI = ToolTipPage.Page.Reference,
            ToolAlertUI = ToolTipPage.Alert.Reference,
            ArrowIndicator = MarksPart.Arrows.Reference,
            TapIndicator = MarksPart.Taps.Reference,
            ButtonPulse = MarksPart.Pulses.Reference,
            TutorialUI = MarksPart.Finger.Reference,
            BattlePanel = BattlePage.Page.Reference,
            MapView = MapPage.Page.Reference,
            ItemRevealRef = RevealPages.Item.Reference,
            ChestRevealRef = RevealPages.Chest.Reference,
            SpecialRevealRef = RevealPages.Special.Reference,
            BaseBonusesRef = OfferPages.Bonus.Reference,
        });
    }
}
