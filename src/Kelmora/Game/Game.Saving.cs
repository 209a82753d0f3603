using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Persistence;

namespace Kelmora;

public sealed partial class Game
{
    private const int ChannelDigits = 6;

    // Seconds until a failed save is tried again. A full disk may have room by then.
    private const double RetryInterval = 15;

    // Seconds by which an important save is delayed, so that payments under way are included.
    private const double SoonInterval = 2;

    private double _nextFailureNotice;

    /// <summary>Raised before each save, for a page whose choices otherwise count once it closes.</summary>
    public event Action? OnSaving;

    /// <summary>Saves on this machine, and also to the cloud when that is due.</summary>
    public void SaveGame()
    {
        SetAutoSave(AutoSaveInterval);
        OnSaving.Each(static listener => listener());
        Save().Forget();
    }

    /// <summary>
    /// Saves after a short delay, so that something important that the player has just won can't be lost.
    /// </summary>
    public void SaveSoon() => _nextAutoSave = Math.Min(_nextAutoSave, Clock.UnscaledNow + SoonInterval);

    private async ValueTask Save()
    {
        await SaveLoader.SaveGame(this);
        if (!SaveLoader.HasSaveFailed || !this.IsAlive())
            return;
        SetAutoSave(RetryInterval);
        // The message is repeated, because a player who overlooked it would go on playing without saves. It waits while
        // another dialogue is open.
        if (Clock.UnscaledNow < _nextFailureNotice || await FindMessageBox() is { Manager.Active: not null })
            return;
        _nextFailureNotice = Clock.UnscaledNow + AutoSaveInterval;
        await TellFailedSave();
    }

    // This uses real time, because a crash costs the player real time, however fast the game runs.
    private void SetAutoSave(double seconds) => _nextAutoSave = Clock.UnscaledNow + seconds;

    internal async ValueTask TellFailedSave()
    {
        var box = await FindMessageBox();
        box?.Begin(SaveError, FailedSave);
    }

    /// <summary>Restarts the game from the first scene, and loads the save.</summary>
    public void ReloadGame()
    {
        Play.BeginUnload();
        SceneLoader.MasterDisable = true;
        if (AudioManagerKv.Instance is { NormalSnapshot: { } normal })
            normal.TransitionTo(0);
        Scenes.ReplaceAll(0);
        SceneLoader.Instance?.ClearAllScenes();
        SceneLoader.MasterDisable = false;
    }

    /// <summary>Deletes the save and starts a new game.</summary>
    public void ResetSaveGame()
    {
        using (var commit = Preferences.Begin())
        {
            // If the save could not be read at the start, it belongs to another game, and is kept as a backup.
            if (SaveLoader.GetPrimarySlot().ReadMeta().ChannelKey != Play.SaveChannel)
                GameSaveLoader.CreateBackup();
            SaveLoader.ClearGame();
            // The player has agreed to give up this game, so the next one must not ask about its copy in the cloud.
            GameSaveLoader.SetCloudAside().Forget();
            SaveLoader.ClearCloudSource();
            commit.BeginComplete();
        }
        ReloadGame();
    }

    public void Serialize(JBScope scope, ref PersistenceAdapter.GameMeta meta)
    {
        if (scope.IsWriting)
        {
            Play.World?.BattleSystem?.ConcludeHeld();
            if (string.IsNullOrEmpty(Play.SaveChannel))
                Play.SaveChannel = Base64.GetBase64Str(Chance.Range(0, int.MaxValue), minDigits: ChannelDigits);
            meta.ChannelKey = Play.SaveChannel;
            meta.PlayTime = Play.World?.ChallengeSystem?.Statistics.ActiveGameTime ?? default;
            meta.Summary = $"{Play.GetResource(Play.StandardResource)} | {Play.GetResource(Play.PremiumResource)}";
        }
        else
        {
            Play.SaveChannel = meta.ChannelKey;
        }

        if (scope.CanReadOrWrite())
        {
            var version = scope.IsWriting ? SerialVersion : scope.Version;
            scope.SerializeVariant(ref version);
            // If a later version's save were misread, the next save would overwrite it with wrong data.
            if (version > SerialVersion)
                throw new NotSupportedException($"The save was made by a later version of the game: its form is {version}, not {SerialVersion}.");
            scope.JBin!.Version = version;
        }
        using var play = scope.CreateScope("Play");
        if (!play.IsValid)
            throw new MalformedDocumentException("The save holds no game.");
        Play.Serialize(play);
    }
}
