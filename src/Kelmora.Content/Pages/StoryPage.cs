using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>The page over the land while a story is shown there. It has only a button to skip that.</summary>
internal static class StoryPage
{
    public static readonly Page<UICinematicPanel> Page = new("UICinematicPanel", Build);

    private static UICinematicPanel Build(SceneObject hub)
    {
        var view = hub.AddRect(Page.Name).Fill();
        view.Active = false;
        // This area stops clicks from reaching the land, because they aren't meant for that during a story.
        view.AddRect<Image>("Land").Fill().Color = Color.Clear;
        var play = hub.Get<UIPlay>()!;
        view.AddButton("Skip").At(Corner.BR, Style.Margin, Style.Margin, 136, 64).Clicked += () => play.SkipCinematic();
        return view.Add<UICinematicPanel>();
    }
}
