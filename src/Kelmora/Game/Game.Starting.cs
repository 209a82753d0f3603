using System.Threading.Tasks;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora;

// Starting the game, and offering copies when the save can't be read.
public sealed partial class Game
{
    private const string SaveError = "Save Error";
    private const string FailedSave = "The game could not be saved. Is the disk full? Your last save is kept.";
    private const string LostSave = "Your save file has become corrupted and no backup was found to restore.";
    private const string OlderSaves = "Your save file has become corrupted. Your older saves are in the menu, under \"Saves\".";
    internal const string LaterSave = "Your game was saved by a later version of Kelmora, which this one cannot read. It is kept among the backups.";

    // Seconds after the start during which the player counts as active.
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
            // This load never ends, so that a game that failed to start can't overwrite the player's save.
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
    /// Loads the local save. When it is damaged, the player is offered the newest backup and the copy in the cloud,
    /// first the one that was played longer. When none is loaded, a new game begins.
    /// </summary>
    public async ValueTask LoadGame()
    {
        Play.RegisterLoad(true);
        SaveLoader.RecoverCloudSource().Forget();
        var result = await LoadGame(SaveLoader.GetPrimarySlot());
        var news = "";
        if (result == SaveLoadResult.Failed)
            (result, news) = await OfferCopies();
        if (result != SaveLoadResult.Success)
        {
            Play.BeginFreshGame();
            // The new game must not overwrite another game's save in the cloud, unless the player agrees.
            SaveLoader.ClearCloudSource();
            if (news != "" && await FindMessageBox() is { } message)
                message.Begin(SaveError, news, _ => SuggestCloudSource());
            else
                SuggestCloudSource();
        }
        Play.EndLoad();
        SetAutoSave(AutoSaveInterval);
        // The first save of a run takes long. It is made here once, where the delay isn't noticed, and thrown away.
        SaveLoader.SaveGameData(this, out _);

        void SuggestCloudSource() => SaveLoader.SuggestCloudSource(GameSaveLoader.DefaultCloudKey).Forget();
    }

    public async ValueTask<SaveLoadResult> LoadGame(PersistenceAdapter.GameSave slot)
    {
        var data = await slot.ReadData();
        var meta = slot.ReadMeta();
        // An empty record means that the save is damaged.
        if (data is "")
            return SaveLoadResult.Failed;
        if (data is not null)
            return SaveLoader.LoadGameData(this, data, meta);
        return slot.GetReadResult() ? SaveLoadResult.NoData : SaveLoadResult.Failed;
    }

    /// <summary>
    /// Offers the copies of a save that can't be read. Also returns what the player has to know about his saves if he loads none.
    /// </summary>
    private async ValueTask<(SaveLoadResult Result, string News)> OfferCopies()
    {
        var message = await FindMessageBox();
        message?.Begin(SaveError, "Checking for cloud saves.");
        if (!await GamesService.LoginAwaiter.Running)
            await GamesService.Login(silent: false);
        await SaveLoader.RecoverCloudSource();
        var cloud = SaveLoader.CloudSource;
        var cloudData = cloud is null ? null : await cloud.ReadData();
        var backup = SaveLoader.GetBackupSlot(1);
        var backupData = await backup.ReadData();
        message?.Hide();
        var isLater = GameSaveLoader.IsLater(await SaveLoader.GetPrimarySlot().ReadData());
        var reason = isLater ? $"{LaterSave}\n" : "";

        // The backup was made in an earlier run, so the copy in the cloud can be hours newer.
        var isCloudFirst = !string.IsNullOrEmpty(cloudData) && cloud!.ReadMeta().IsPlayedLonger(backup.ReadMeta());
        var result = isCloudFirst ? await OfferCloud() : await OfferBackup();
        if (result == SaveLoadResult.Failed)
            result = isCloudFirst ? await OfferBackup() : await OfferCloud();
        var news = isLater ? LaterSave : PersistenceAdapterPP.HasOlderSave() ? OlderSaves : GameSaveLoader.IsReadable(cloudData) ? "" : LostSave;
        return (result, news);

        ValueTask<SaveLoadResult> OfferBackup() => OfferSlot(backup, backupData, $"{reason}A backup save was found, would you like to load it?");
        ValueTask<SaveLoadResult> OfferCloud() => OfferSlot(cloud, cloudData, $"{reason}A cloud save was found, would you like to load it?");
    }

    /// <summary>
    /// Loads the save of a slot if the player agrees. Returns Failed when he declines, or when the slot holds no save that
    /// can be read.
    /// </summary>
    private async ValueTask<SaveLoadResult> OfferSlot(PersistenceAdapter.GameSave? slot, string? data, string question)
    {
        if (slot is null || !GameSaveLoader.IsReadable(data))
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
