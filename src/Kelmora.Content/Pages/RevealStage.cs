using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>
/// The background on which new things are presented: the land is darkened, and a warm light glows behind the thing.
/// </summary>
internal static class RevealStage
{
    private const float Above = 156;

    /// <summary>How far behind the canvas a model stands, so that nothing of it comes too near to its camera.</summary>
    private const float Depth = 900;

    /// <param name="contents">The part that grows into its place.</param>
    /// <param name="ground">The button that covers the whole screen.</param>
    public static T Build<T>(SceneObject layer, string name, out SceneObject contents, out Button ground) where T : UIPageAnimated, new()
    {
        var page = layer.AddRect(name).Fill();
        page.Active = false;
        page.Add<CanvasGroup>();
        ground = page.AddStage(Above).Add<Button>();
        ground.Colors = Style.Unmoved;
        contents = page.AddRect("Contents").Fill();
        return page.Add(new T { Contents = contents.Rect() });
    }

    /// <summary>Adds the dark background and the glow, behind any model on the page.</summary>
    /// <param name="above">How far the middle of the glow is above that of the screen.</param>
    /// <returns>The dark background, which covers the whole screen.</returns>
    public static SceneObject AddStage(this SceneObject page, float above)
    {
        var behind = page.AddRect("Behind").Fill();
        behind.Add(new CanvasGroup { IsBackdrop = true });
        var dark = behind.AddRect<Image>("Dark").Fill();
        dark.Color = Color.Hex(0x090E11, 0.95f);
        var glow = behind.AddRect<Image>("Glow").At(Corner.C, 0, above, 1250, 1000);
        glow.Sprite = Shapes.Glow;
        glow.Color = Style.Lamp.WithAlpha(0.34f);
        glow.IsHitTarget = false;
        return dark.SceneObject;
    }

    /// <summary>Adds a place for a model, which is seen from a little above and from its left.</summary>
    /// <param name="foot">The height of its foot above the middle of the screen.</param>
    /// <param name="size">The size of a metre on the page.</param>
    public static Transform AddModelPlace(this SceneObject contents, string name, float foot, float size, float yaw = 150)
    {
        var place = contents.AddRect(name).At(Corner.C, 0, foot, 0, 0);
        place.Transform.LocalPosition = new(0, foot, Depth);
        place.Transform.LocalRotation = Turn.Euler(-16, 0, 0) * Turn.Euler(0, yaw, 0);
        place.Transform.LocalScale = new(size);
        return place.Transform;
    }
}
