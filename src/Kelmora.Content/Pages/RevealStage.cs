using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>Where new things are presented: the land goes dark behind them, and a warm light stands around.</summary>
internal static class RevealStage
{
    private const float Above = 156;

    /// <summary>How far behind the canvas a model stands, so that nothing of it comes too near to its camera.</summary>
    private const float Depth = 900;

    /// <param name="contents">Grows into its place.</param>
    /// <param name="ground">Is pressed all over the screen.</param>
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

    /// <summary>The dark and the glow, behind whatever model stands on the page.</summary>
    /// <param name="above">The middle of the glow, over that of the screen.</param>
    /// <returns>The dark, all over the screen.</returns>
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

    /// <summary>A place for a model that is seen from a little above, and from its left.</summary>
    /// <param name="foot">Its height above the middle of the screen.</param>
    /// <param name="size">How large a metre is.</param>
    public static Transform AddModelPlace(this SceneObject contents, string name, float foot, float size, float yaw = 150)
    {
        var place = contents.AddRect(name).At(Corner.C, 0, foot, 0, 0);
        place.Transform.LocalPosition = new(0, foot, Depth);
        place.Transform.LocalRotation = Turn.Euler(-16, 0, 0) * Turn.Euler(0, yaw, 0);
        place.Transform.LocalScale = new(size);
        return place.Transform;
    }
}
