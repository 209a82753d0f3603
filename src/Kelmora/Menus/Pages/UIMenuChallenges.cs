using System.Threading.Tasks;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>The page of the main menu with the challenges. It also opens the achievements of the games service.</summary>
public sealed class UIMenuChallenges : UIMainMenuPage
{
    public async ValueTask OpenAchievements()
    {
        if (!GamesService.IsLoggedIn)
            await GamesService.Login(silent: false);
        GamesService.ShowAchievementsUI();
    }
}
