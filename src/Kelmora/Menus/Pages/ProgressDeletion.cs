using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Begins the game anew, if the player means it.</summary>
internal static class ProgressDeletion
{
    public static async ValueTask Ask(CrossSceneReference<DLG_Confirm>? confirmDialogue)
    {
        if (confirmDialogue is null || await confirmDialogue is not { } box)
            return;
        if (await box.Begin("Delete Save?", "This will delete your progress and begin from the start", "Accept", isLoss: true))
            Game.Instance?.ResetSaveGame();
    }
}
