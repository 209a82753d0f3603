using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The game's name over the dimmed land.</summary>
internal static class MainMenuPage
{
    public static readonly Page<UIMainMenu> Page = new("UIMainMenu", Build);

    private static UIMainMenu Build(SceneObject parent)
    {
        var dim = parent.AddRect<Image>(Page.Name).Fill();
        dim.Color = Color.Black.WithAlpha(0.34f);
        var page = dim.SceneObject;
        page.Active = false;
        page.Add<CanvasGroup>();
        var menu = page.Add<UIMainMenu>();
        page.AddName("KELMORA", 96).At(Corner.TL, 96, 64, 700, 120);
        page.AddNote("Light the beacons. Let the ferry find its way home.").At(Corner.TL, 98, 180, 700, 32);
        var column = page.AddColumn("Buttons").At(Corner.L, 96, 0, 400, 184).SceneObject;
        column.AddButton("Back to the game", Style.Accent).Sized(-1, Style.TouchHeight).Clicked += menu.NavigateBack;
        column.AddButton("Quit").Sized(-1, Style.TouchHeight).Clicked += Application.Quit;
        return menu;
    }
}
