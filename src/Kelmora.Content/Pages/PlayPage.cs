using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>What lies over the land while it is played.</summary>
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
            ResourceDisplays = BuildPurse(page),
            DLG_ConfirmRef = ConfirmPage.Page.Reference,
            DLG_MessageRef = MessagePage.Page.Reference,
        });
    }

    private static UIResourceDisplay[] BuildPurse(SceneObject page) =>
    [
        BuildDisplay(page, Money.Coins).At(Corner.TR, 336, 24, 304, 64),
        BuildDisplay(page, Money.Gems).At(Corner.TR, 168, 24, 160, 64),
    ];

    private static UIResourceDisplay BuildDisplay(SceneObject page, string currency)
    {
        var plate = page.AddPanel(currency);
        var display = new UIResourceDisplay { Currency = Assets.Find<Currency>(currency) };
        display.Icon = plate.SceneObject.AddIcon(null).At(Corner.L, 16, 0, 36, 36);
        display.DynamicText = new(plate.SceneObject.AddName("{{Amount}}").Fill(left: 62, right: 16));
        return plate.SceneObject.Add(display);
    }

    /// <summary>What is sold at what is selected.</summary>
    private static void BuildOffers(SceneObject page)
    {
        const int Rows = 9;
        const float RowHeight = 66;
        var panel = page.AddPanel("Offers").At(Corner.BR, 24, 24, 460, 128 + Rows * RowHeight);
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
