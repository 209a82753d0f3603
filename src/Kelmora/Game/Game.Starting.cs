using System.Threading.Tasks;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora;

// The start, and what happens when the save cannot be read.
public sealed partial class Game
{
    private const string SaveError = "Save Error";
    private const string FailedSave = "The game could not be saved. Is the disk full? Your last save is kept.";
    private const string LostSave = "Your save file has become corrupted and no backup was found to restore.";
    private const string LaterSave = "Your game was saved by a later version of Kelmora, which this one cannot read. It is kept among the backups.";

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
        _lastInteractionTime = Clock.UnscaledTime + FirstWatch;
    }

    /// <summary>
    /// Loads the game's own save. When it is broken, the player is offered the newest backup and the cloud's copy, the
    /// one that was played longer first; without any a new game begins.
    /// </summary>
    public async ValueTask LoadGame()
    {
        Play.RegisterLoad(true);
        SaveLoader.RecoverCloudSource().Forget();
        var result = await LoadGame(SaveLoader.GetPrimarySlot());
        if (result == SaveLoadResult.Failed)
            result = await OfferCopies();
        if (result != SaveLoadResult.Success)
        {
            Play.BeginFreshGame();
            // Its first save must not take the place of another game's, unless the player agrees.
            SaveLoader.ClearCloudSource();
            SaveLoader.SuggestCloudSource(GameSaveLoader.DefaultCloudKey).Forget();
        }
        Play.EndLoad();
        SetAutoSave(AutoSaveInterval);
        // The first writing of a process takes long: here nobody notices.
        SaveLoader.SaveGameData(this, out _);
    }

    public async ValueTask<SaveLoadResult> LoadGame(PersistenceAdapter.GameSave slot)
    {
        var data = await slot.ReadData();
        var meta = slot.ReadMeta();
        // A record with nothing in it is a damaged one.
        if (data is "")
            return SaveLoadResult.Failed;
        if (data is not null)
            return SaveLoader.LoadGameData(this, data, meta);
        return slot.GetReadResult() ? SaveLoadResult.NoData : SaveLoadResult.Failed;
    }

    private async ValueTask<SaveLoadResult> OfferCopies()
    {
        var message = await FindMessageBox();
        message?.Begin(SaveError, "Checking for cloud saves.");
        var cloud = SaveLoader.CloudSource;
        var cloudData = cloud is null ? null : await cloud.ReadData();
        var backup = SaveLoader.GetBackupSlot(1);
        var backupData = await backup.ReadData();
        message?.Hide();
        var isLater = GameSaveLoader.IsLater(await SaveLoader.GetPrimarySlot().ReadData());
        var reason = isLater ? $"{LaterSave}\n" : "";

        // The backup is from the run before: a whole evening may lie between the two.
        var isCloudFirst = !string.IsNullOrEmpty(cloudData) && cloud!.ReadMeta().IsPlayedLonger(backup.ReadMeta());
        var result = isCloudFirst ? await OfferCloud() : await OfferBackup();
        if (result == SaveLoadResult.Failed)
            result = isCloudFirst ? await OfferBackup() : await OfferCloud();
        if (result == SaveLoadResult.Failed && (isLater || string.IsNullOrEmpty(cloudData)))
            message?.Begin(SaveError, isLater ? LaterSave : LostSave);
        return result;

        ValueTask<SaveLoadResult> OfferBackup() => OfferSlot(backup, backupData, $"{reason}A backup save was found, would you like to load it?");
        ValueTask<SaveLoadResult> OfferCloud() => OfferSlot(cloud, cloudData, $"{reason}A cloud save was found, would you like to load it?");
    }

    /// <summary>Loads what was read from the slot if the player agrees. A slot that is empty, declined or of a later version counts as failed.</summary>
    private async ValueTask<SaveLoadResult> OfferSlot(PersistenceAdapter.GameSave? slot, string? data, string question)
    {
        if (slot is null || string.IsNullOrEmpty(data) || GameSaveLoader.IsLater(data))
            return SaveLoadResult.Failed;
        var meta = slot.ReadMeta();
        if (await FindConfirmBox() is not { } box || !await box.Begin(SaveError, $"{question}\n{meta.Summary}", "Load"))
            return SaveLoadResult.Failed;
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
