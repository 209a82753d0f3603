using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading.Tasks;

namespace Kelmora.Persistence;

/// <summary>A games service that needs no network: it keeps everything beside the saves on this machine.</summary>
public sealed partial class LocalGames : IGamesPlatform
{
    private const string Key = "LocalGames";
    private const int KeptScores = 10;

    private readonly Record _record = Read();

    public LocalGames()
    {
        SavedGames = new LocalSavedGames(this);
        // Writing a score for the first time takes long enough to stop the picture, so it is done once while the game
        // loads.
        Task.Run(static () => JsonSerializer.Serialize(new() { Boards = { [""] = [new("", 0, default)] } }, Format.Default.Record));
    }

    public GamesUser? LocalUser { get; private set; }
    public ISavedGames SavedGames { get; }

    /// <summary>
    /// Signs in the user of this machine. A silent attempt fails after the player has signed out himself.
    /// </summary>
    public void Authenticate(bool isSilent, Action<bool, string> answer)
    {
        if (isSilent && _record.IsSignedOut)
        {
            answer(false, "signed out by the player");
            return;
        }
        LocalUser = new(Environment.UserName is { Length: > 0 } name ? name : "Player");
        SetSignedOut(false);
        answer(true, "on this machine");
    }

    public void SignOut()
    {
        LocalUser = null;
        SetSignedOut(true);
    }

    /// <summary>
    /// Keeps the progress of an achievement. It reaches the disk with the next save of the game, because progress is
    /// reported often.
    /// </summary>
    public void ReportProgress(string achievement, double percent)
    {
        percent = Math.Clamp(percent, 0, 100);
        if (_record.Achievements.TryGetValue(achievement, out var known) && known >= percent)
            return;
        _record.Achievements[achievement] = percent;
        Keep();
    }

    public IReadOnlyDictionary<string, double> GetProgress() => _record.Achievements;

    public void ReportScore(string board, long score)
    {
        if (LocalUser is not { Name: var player })
            return;
        if (!_record.Boards.TryGetValue(board, out var scores))
            _record.Boards[board] = scores = [];
        // The best score of a run is reported repeatedly.
        if (scores.Exists(entry => entry.Score == score && entry.Player == player))
            return;
        scores.Add(new(player, score, Clock.UtcNow));
        scores.Sort(static (a, b) => b.Score.CompareTo(a.Score));
        if (scores.Count > KeptScores)
            scores.RemoveRange(KeptScores, scores.Count - KeptScores);
        Keep();
        Preferences.BeginFlush();
    }

    public void LoadScores(string board, Action<IReadOnlyList<BoardScore>> answer) => answer(_record.Boards.GetValueOrDefault(board) ?? []);

    private static Record Read()
    {
        try
        {
            if (Preferences.GetString(Key) is { Length: > 0 } text
                && JsonSerializer.Deserialize(text, Format.Default.Record) is { Achievements: not null, Boards: not null } record)
                return record;
        }
        catch (JsonException error)
        {
            Log.Warning($"Scores and achievements cannot be read and begin anew: {error.Message}");
        }
        return new();
    }

    private void SetSignedOut(bool isSignedOut)
    {
        if (_record.IsSignedOut == isSignedOut)
            return;
        _record.IsSignedOut = isSignedOut;
        Keep();
        Preferences.BeginFlush();
    }

    private void Keep() => Preferences.SetString(Key, JsonSerializer.Serialize(_record, Format.Default.Record));

    internal sealed class Record
    {
        public bool IsSignedOut { get; set; }
        public Dictionary<string, double> Achievements { get; set; } = [];
        public Dictionary<string, List<BoardScore>> Boards { get; set; } = [];
    }

    /// <summary>The JSON format of the record, generated when the game is built.</summary>
    [JsonSerializable(typeof(Record))]
    internal sealed partial class Format : JsonSerializerContext;
}
