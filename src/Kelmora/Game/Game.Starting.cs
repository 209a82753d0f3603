using System.Threading.Tasks;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora;

// The start, and what happens when the save cannot be read.
public sealed partial class Game
{
    private const string SaveError = "Save Error";
    private const string DefaultCloudKey = "cloud.sav";

    // The first seconds after the start count as watched.
    private const float FirstWatch = 10;

    private async ValueTask Start()
    {
        using var load = new Play.LoadScope(Play);
        try
        {
            Play.Initialise();
            Store?.Bind(Play);
        }
        catch
        {
            // Never released: a game that did not start must not be saved over the player's.
            Play.BeginLoad();
            throw;
        }
        LoadGame().Forget();
        if (PlayUIRef is not null)
        {
            PlayUI = await PlayUIRef;
            if (PlayUI.IsAlive())
                PlayUI.InitializeAndShow(Play);
        }
        _lastInteractionTime = Clock.Time + FirstWatch;
    }

    /// <summary>
    /// Loads the game's own save. When it is broken, the player is offered the newest backup and then the
    /// cloud's copy; without any a new game begins.
    /// </summary>
    public async ValueTask LoadGame()
    {
        Play.RegisterLoad(true);
        var result = await LoadGame(SaveLoader.GetPrimarySlot());
        if (result == SaveLoadResult.Failed)
            result = await OfferSlot(SaveLoader.GetBackupSlot(1), "A backup save was found, would you like to load it?") ?? result;
        if (result == SaveLoadResult.Failed)
            result = await OfferCloud();
        if (result != SaveLoadResult.Success)
        {
            Play.BeginFreshGame();
            SaveLoader.SuggestCloudSource(DefaultCloudKey).Forget();
        }
        Play.EndLoad();
        _lastSaveLoad.Set();
    }

    public async ValueTask<SaveLoadResult> LoadGame(PersistenceAdapter.GameSave slot)
    {
        var data = await slot.ReadData();
        var meta = slot.ReadMeta();
        if (data is not null)
            return SaveLoader.LoadGameData(this, data, meta);
        return slot.GetReadResult() ? SaveLoadResult.NoData : SaveLoadResult.Failed;
    }

    private async ValueTask<SaveLoadResult> OfferCloud()
    {
        var message = await FindMessageBox();
        message?.Begin(SaveError, "Checking for cloud saves.");
        var data = SaveLoader.CloudSource is { } cloud ? await cloud.ReadData() : null;
        message?.Hide();
        if (!string.IsNullOrEmpty(data))
            return await OfferSlot(SaveLoader.CloudSource!, "A cloud save was found, would you like to load it?") ?? SaveLoadResult.Failed;
        message?.Begin(SaveError, "Your save file has become corrupted and no backup was found to restore.");
        return SaveLoadResult.Failed;
    }

    /// <summary>What came of loading the slot; none when it is empty or the player declines.</summary>
    private async ValueTask<SaveLoadResult?> OfferSlot(PersistenceAdapter.GameSave slot, string question)
    {
        var data = await slot.ReadData();
        if (string.IsNullOrEmpty(data))
            return null;
        var meta = slot.ReadMeta();
        if (await FindConfirmBox() is not { } box || !await box.Begin(SaveError, $"{question}\n{meta.Summary}", "Load"))
            return null;
        return SaveLoader.LoadGameData(this, data, meta);
    }

    internal async ValueTask<DLG_Confirm?> FindConfirmBox()
    {
        var hud = PlayUIRef is null ? null : await PlayUIRef;
        return hud is { DLG_ConfirmRef: { } reference } ? await reference : null;
    }

    private async ValueTask<DLG_Message?> FindMessageBox()
    {
        var hud = PlayUIRef is null ? null : await PlayUIRef;
        return hud is { DLG_MessageRef: { } reference } ? await reference : null;
    }
}
