using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows where the hero is while the view is elsewhere.</summary>
internal static class HeroMarkerPage
{
    public static readonly Page<UIHeroEdgeMarker> Page = new("UIHeroEdgeMarker", Build);

    private static UIHeroEdgeMarker Build(SceneObject hub)
    {
        // The land that the player sees. The marker stays in a smaller part of it, between the buttons above and below.
        var area = hub.AddRect(Page.Name).Fill(Style.Margin, 124, Style.Margin, Style.Margin);
        area.Active = false;
        var disc = area.AddRect("Room").Fill(0, 196, 0, 280).AddDisc("Hero", Icons.Squad, Style.Squad, 88);
        disc.IsHitTarget = true;
        var marker = area.Add(new UIHeroEdgeMarker { Marker = disc.RectTransform, Group = disc.SceneObject.Add<CanvasGroup>() });
        disc.SceneObject.Add<Button>().Clicked += marker.SetCameraTrack;
        return marker;
    }
}
