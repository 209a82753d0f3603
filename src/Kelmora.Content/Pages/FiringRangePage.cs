/*
 * Builds the page of the shooting game: a surface over the whole screen, with the reticle, two
 * scores, a line of help and a close button as its children. UIFiringRange gets the surface, the
 * reticle and the texts when it is created, and sits on the same object as the surface. The page
 * starts inactive and is left through NavigateAway.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The page of Tin Alley. It shows only a reticle over the land, and how well the hero has shot.</summary>
internal static class FiringRangePage
{
    public static readonly Page<UIFiringRange> Page = new("UIFiringRange", Build);

    private static UIFiringRange Build(SceneObject parent)
    {
        var surface = parent.AddRect<UXInteractionSurface>(Page.Name).Fill();
        var page = surface.SceneObject;
        page.Active = false;
        // The panel is 480 wide, and each text keeps 240 free on the other's side, so they share
        // it in halves.
        var scores = page.AddPanel("Scores").At(Corner.T, 0, Style.Margin, 480, 64).SceneObject;
        var game = page.Add(new UIFiringRange
        {
            HitSurface = surface,
            Reticle = page.AddIcon(Icons.Attack).At(Corner.C, 0, 0, 96, 96),
            DynamicText = new(
                scores.AddText("Best today <color=#EEF3F6><b>{{BestScore}}</b></color>", Style.Small, Style.Quiet, new(0.5f)).Fill(right: 240),
                scores.AddText("Last round <color=#EEF3F6><b>{{LastScore}}</b></color>", Style.Small, Style.Quiet, new(0.5f)).Fill(left: 240)),
        });
        var help = page.AddPanel("Help").At(Corner.B, 0, Style.Margin, 1160, 56);
        // Otherwise the panel would take clicks meant for the surface below it.
        help.IsHitTarget = false;
        help.SceneObject.AddText("Click a tin to shoot it: quick hits near the top count most. A finger drags the sight, and taps.", Style.Small,
            anchor: new(0.5f)).Fill();
        page.AddIconButton("Close", Icons.Close, iconSize: 36)
            .At(Corner.TR, Style.Margin, Style.Margin, Style.TouchHeight, Style.TouchHeight).Clicked += game.NavigateAway;
        return game;
    }
}
