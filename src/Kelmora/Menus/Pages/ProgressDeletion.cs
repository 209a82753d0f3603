using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Deletes the player's progress and starts a new game, after a confirmation.</summary>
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
