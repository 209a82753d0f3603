using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The common parts of the pages of the main menu.</summary>
internal static class MenuPages
{
    public const float Height = 792;

    /// <summary>The distance from the edge of the panel to what is on it.</summary>
    public const float Padding = 36;

    /// <summary>
    /// Adds a page that covers the whole menu, with a panel at the right that has a title and a button back. Only the
    /// panel moves.
    /// </summary>
    public static T AddMenuPage<T>(this SceneObject menu, string name, string title, out SceneObject panel) where T : UIMainMenuPage, new()
    {
        var page = menu.AddRect(name).Fill();
        page.Active = false;
        var result = page.Add(new T { Animation = UIPageAnimated.Animations.Wait200ms });
        var plate = page.AddPanel("Panel", Style.Solid).At(Corner.R, 96, -32, 1000, Height, Corner.C);
        panel = plate.SceneObject;
        page.Add(new UIMenuAnimation { Group = page.Add<CanvasGroup>(), Transforms = [plate.RectTransform] });
        panel.AddBack().Clicked += result.NavigateBack;
        panel.AddName(title, Style.Large).At(Corner.TL, 92, 24, 700, 64);
        return result;
    }
}
