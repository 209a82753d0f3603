using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows names over the heads of heroes.</summary>
internal static class HeroNamesPage
{
    public static readonly Page<UIHeroNames> Page = new("UIHeroNames", Build);

    private static UIHeroNames Build(SceneObject hub)
    {
        var layer = hub.AddRect(Page.Name).Fill();
        // The plate stands over the head, not on it.
        var label = layer.AddRect("Hero").At(Corner.C, 0, 0, 0, 0);
        var plate = label.AddPanel("Name").At(Corner.B, 0, 16, 140, 36);
        plate.IsHitTarget = false;
        var item = label.Add(new UIHeroNameItem { TxtName = plate.SceneObject.AddName("", Style.Small, side: Corner.C).Fill(8, 0, 8) });
        return layer.Add(new UIHeroNames { ItemTemplate = item });
    }
}
