using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Persistence;

namespace Kelmora;

public sealed partial class Game
{
    private const int ChannelDigits = 6;

    // A disk that is full now may have room again soon.
    private const double RetryInterval = 15;

    // What is paid has arrived by then.
    private const double SoonInterval = 2;

    private double _nextFailureNotice;

    /// <summary>Writes the save on this machine, and the cloud's when that is due.</summary>
    public void SaveGame()
    {
        SetAutoSave(AutoSaveInterval);
        Save().Forget();
    }

    /// <summary>Something was won that nobody wants to win again, whatever ends the program.</summary>
    public void SaveSoon() => _nextAutoSave = Math.Min(_nextAutoSave, Clock.UnscaledNow + SoonInterval);

    private async ValueTask Save()
    {
        await SaveLoader.SaveGame(this);
        if (!SaveLoader.HasSaveFailed || !this.IsAlive())
            return;
        SetAutoSave(RetryInterval);
        // Told again and again: whoever closed it unread plays on for nothing. What he reads or answers now comes first.
        if (Clock.UnscaledNow < _nextFailureNotice || await FindMessageBox() is { Manager.Active: not null })
            return;
        _nextFailureNotice = Clock.UnscaledNow + AutoSaveInterval;
        await TellFailedSave();
    }

    // In real time: how fast the game runs does not change what a crash would cost.
    private void SetAutoSave(double seconds) => _nextAutoSave = Clock.UnscaledNow + seconds;

    internal async ValueTask TellFailedSave()
    {
        var box = await FindMessageBox();
        box?.Begin(SaveError, FailedSave);
    }

    /// <summary>Starts everything over from the first scene, with what is saved.</summary>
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

    /// <summary>Throws the save away and starts over.</summary>
    public void ResetSaveGame()
    {
        using (var commit = Preferences.Begin())
        {
            // What could not be read when this game began is another's.
            if (SaveLoader.GetPrimarySlot().ReadMeta().ChannelKey != Play.SaveChannel)
                GameSaveLoader.CreateBackup();
            SaveLoader.ClearGame();
            // Who asked for this is not asked again while the next game begins.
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
            // Misread, it would be saved over.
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
