using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>What lies over the land while it is played.</summary>
internal static class PlayPage
{
    public static readonly Page<UIPlay> Page = new("UIPlay", Build);

    private static UIPlay Build(SceneObject parent)
    {
        var page = parent.AddRect(Page.Name).Fill();
        page.Active = false;
        return page.Add(new UIPlay
        {
            PlayDispatcher = WorldHands.Build(page),
            Status = BuildStatus(page),
            DLG_ConfirmRef = ConfirmPage.Page.Reference,
            DLG_MessageRef = MessagePage.Page.Reference,
        });
    }

    private static StatusBar BuildStatus(SceneObject page)
    {
        var bar = page.AddPanel("Status").At(Corner.TR, 24, 24, 620, 64);
        bar.IsHitTarget = false;
        var day = bar.SceneObject.AddText("").Fill(left: Style.Margin);
        var money = bar.SceneObject.AddText("", anchor: new(1, 0.5f)).Fill(right: Style.Margin);
        return bar.SceneObject.Add(new StatusBar { Money = money, Day = day });
    }
}
