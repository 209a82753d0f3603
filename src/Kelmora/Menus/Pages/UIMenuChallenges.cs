using System.Threading.Tasks;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>The challenges in the main menu, and the way to what the games service knows of them.</summary>
public sealed class UIMenuChallenges : UIMainMenuPage
{
    public async ValueTask OpenAchievements()
    {
        if (!GamesService.IsLoggedIn)
            await GamesService.Login(silent: false);
        GamesService.ShowAchievementsUI();
    }
}
