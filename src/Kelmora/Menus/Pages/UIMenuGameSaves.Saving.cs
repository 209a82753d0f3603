using System.Threading.Tasks;
using Kelmora.Persistence;

namespace Kelmora.Menus;

// The actions of the page's buttons.
partial class UIMenuGameSaves
{
    /// <summary>
    /// Loads another save when the player agrees. The game that is being played is kept in the list in its place.
    /// </summary>
    public async ValueTask LoadSave(UIMenuGameSaveItem item)
    {
        var (source, key) = item.Item;
        if (Game.Instance is not { } game || key is null || GetAdapter(source)?.CreateInstance(key) is not { } slot)
            return;
        // The save is read before the question, because the game may save meanwhile and put another save into that row.
        var data = await slot.ReadData();
        var meta = slot.ReadMeta();
        if (!GameSaveLoader.IsReadable(data))
        {
            game.PlayUI?.ShowMessage("Load save", GameSaveLoader.IsLater(data) ? Game.LaterSave : "This save could not be read. Nothing was changed.");
            return;
        }
        if (ConfirmDialogue is { } reference && (await reference is not { } box
            || !await box.Begin("Load save", $"Go on with \"{SaveNames.Of(key)}\"? What you play now stays in this list.", "Load")))
            return;
        if (!game.SaveLoader.Exchange(game, key, data, meta))
        {
            await game.TellFailedSave();
            return;
        }
        if (source == Sources.Cloud)
            game.SaveLoader.SetCloudSource(key);
        // The game reloads in the same step, so that the running game can't save in between.
        game.ReloadGame();
        GameSaveLoader.HasBackup = true;
    }

    public void ResetGame() => ProgressDeletion.Ask(ConfirmDialogue).Forget();

    public async ValueTask SaveToCustomSlot()
    {
        if (Game.Instance is not { } game)
            return;
        if (!game.SaveLoader.SaveByHand(game))
        {
            await game.TellFailedSave();
            return;
        }
        await RefreshSlots();
        game.PlayUI?.ShowMessage("Saved", "Your game is in the list as \"Saved by hand\".");
    }

    public async ValueTask SaveToCloudSot()
    {
        if (Game.Instance is not { SaveLoader: { } loader } game)
            return;
        if (!GamesService.IsLoggedIn)
        {
            game.PlayUI?.ShowMessage("To the cloud", "You are signed out. Press \"Login\" in the menu, and your game can be kept there, too.");
            return;
        }
        if (loader.CloudSource is null && !await loader.SuggestCloudSource(GameSaveLoader.DefaultCloudKey))
            return;
        if (!await loader.SaveGame(game, enableLocal: true, enableCloud: true))
        {
            await game.TellFailedSave();
            return;
        }
        Log.Message("[SAV] Manual Cloud Save complete");
        await RefreshSlots();
        game.PlayUI?.ShowMessage("Cloud saved", "A second copy of your game is kept, on this machine.");
    }
}
