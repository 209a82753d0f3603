using Kelmora.Persistence;

namespace Kelmora.Tests.Persistence;

/// <summary>A games service whose answers, and their time, are set by the test.</summary>
internal sealed class ScriptedGames : IGamesPlatform, ISavedGames
{
    private readonly List<Action> _answers = [];

    public GamesUser? LocalUser { get; set; }
    public ISavedGames SavedGames => this;

    /// <summary>True to answer within the call; false to wait for <see cref="AnswerAll"/>.</summary>
    public bool IsPrompt { get; set; } = true;

    public ServiceStatus Status { get; set; } = ServiceStatus.Success;
    public Dictionary<string, (string Description, TimeSpan PlayTime, byte[] Data)> Kept { get; } = [];
    public List<string> Calls { get; } = [];
    public List<long> Scores { get; } = [];

    public void AnswerAll()
    {
        var answers = _answers.ToArray();
        _answers.Clear();
        foreach (var answer in answers)
            answer();
    }

    public void Authenticate(bool isSilent, Action<bool, string> answer) => Later($"login {isSilent}", () => answer(LocalUser is not null, ""));
    public void SignOut() => LocalUser = null;
    public void ReportProgress(string achievement, double percent) => Calls.Add($"{achievement} {percent}");
    public IReadOnlyDictionary<string, double> GetProgress() => new Dictionary<string, double>();
    public void ReportScore(string board, long score) => Scores.Add(score);
    public void LoadScores(string board, Action<IReadOnlyList<BoardScore>> answer) => Later("scores", () => answer([]));

    public void FetchAll(bool isFresh, Action<ServiceStatus, IReadOnlyList<SavedGame>> answer) =>
        Later($"list {isFresh}", () => answer(Status, Kept.Select(game => new SavedGame(game.Key) { Description = game.Value.Description }).ToArray()));

    public void Open(string name, Action<ServiceStatus, SavedGame?> answer) => Later("open", () =>
        answer(Status, Status == ServiceStatus.Success ? new SavedGame(name) { Description = Kept.GetValueOrDefault(name).Description ?? "" } : null));

    public void Read(SavedGame game, Action<ServiceStatus, byte[]?> answer) => Later("read", () => answer(Status, Kept.GetValueOrDefault(game.Name).Data));

    public void Commit(SavedGame game, string description, TimeSpan playTime, byte[] data, Action<ServiceStatus> answer) => Later("commit", () =>
    {
        if (Status == ServiceStatus.Success)
            Kept[game.Name] = (description, playTime, data);
        answer(Status);
    });

    public void Delete(SavedGame game) => Kept.Remove(game.Name);

    private void Later(string call, Action answer)
    {
        Calls.Add(call);
        if (IsPrompt)
            answer();
        else
            _answers.Add(answer);
    }
}
