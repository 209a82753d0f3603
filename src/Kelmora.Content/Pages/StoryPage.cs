using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Lies over the land while a story is shown on it: the way back, and nothing else.</summary>
internal static class StoryPage
{
    public static readonly Page<UICinematicPanel> Page = new("UICinematicPanel", Build);

    private static UICinematicPanel Build(SceneObject hub)
    {
        var view = hub.AddRect(Page.Name).Fill();
        view.Active = false;
        // Nobody means a shop on the beach when he clicks into a story.
        view.AddRect<Image>("Land").Fill().Color = Color.Clear;
        var play = hub.Get<UIPlay>()!;
        view.AddButton("Skip").At(Corner.BR, Style.Margin, Style.Margin, 136, 64).Clicked += () => play.SkipCinematic();
        return view.Add<UICinematicPanel>();
    }
}
