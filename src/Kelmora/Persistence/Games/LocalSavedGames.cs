using System.Text;

namespace Kelmora.Persistence;

/// <summary>Second copies of saved games, beside the saves of this machine: each a line that describes it, and the game.</summary>
internal sealed class LocalSavedGames(IGamesPlatform platform) : ISavedGames
{
    private const string NamesKey = "LocalGames/Names";
    private const int LongestName = 64;

    private ServiceStatus Status => platform.LocalUser is null ? ServiceStatus.AuthenticationError : ServiceStatus.Success;

    public void FetchAll(bool isFresh, Action<ServiceStatus, IReadOnlyList<SavedGame>> answer)
    {
        var games = new List<SavedGame>();
        if (Status == ServiceStatus.Success)
            foreach (var name in Names())
                games.Add(Describe(name));
        answer(Status, games);
    }

    public void Open(string name, Action<ServiceStatus, SavedGame?> answer)
    {
        var status = IsName(name) ? Status : ServiceStatus.BadInput;
        answer(status, status == ServiceStatus.Success ? Describe(name) : null);
    }

    public void Read(SavedGame game, Action<ServiceStatus, byte[]?> answer)
    {
        var record = Status == ServiceStatus.Success ? Preferences.GetString(KeyOf(game.Name)) : null;
        if (record is not null)
            answer(ServiceStatus.Success, Encoding.UTF8.GetBytes(record[(record.IndexOf('\n') + 1)..]));
        else if (Status == ServiceStatus.Success && Preferences.Has(KeyOf(game.Name)))
            answer(ServiceStatus.InternalError, null);
        else
            answer(Status, Status == ServiceStatus.Success ? [] : null);
    }

    public void Commit(SavedGame game, string description, TimeSpan playTime, byte[] data, Action<ServiceStatus> answer)
    {
        if (Status != ServiceStatus.Success)
        {
            answer(Status);
            return;
        }
        description = description.ReplaceLineEndings(" ");
        using (var commit = Preferences.Begin())
        {
            Preferences.SetString(KeyOf(game.Name), $"{description}\n{Encoding.UTF8.GetString(data)}");
            var names = Names();
            if (!names.Contains(game.Name))
                SetNames([.. names, game.Name]);
            if (!commit.Complete())
            {
                answer(ServiceStatus.InternalError);
                return;
            }
        }
        (game.Description, game.PlayTime) = (description, playTime);
        answer(ServiceStatus.Success);
    }

    public void Delete(SavedGame game)
    {
        if (Status != ServiceStatus.Success)
            return;
        using var commit = Preferences.Begin();
        Preferences.Delete(KeyOf(game.Name));
        SetNames(Names().FindAll(name => name != game.Name));
        commit.Complete();
        (game.Description, game.PlayTime) = ("", default);
    }

    private static string KeyOf(string name) => "LocalGames/" + name;

    /// <summary>What may become a part of a file's name anywhere.</summary>
    private static bool IsName(string name) =>
        name is { Length: > 0 and <= LongestName } && name[0] != '.' && name.AsSpan().IndexOfAnyExcept(NameLetters) < 0;

    private static readonly System.Buffers.SearchValues<char> NameLetters =
        System.Buffers.SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789._-");

    private static List<string> Names() => [.. (Preferences.GetString(NamesKey) ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries)];

    private static void SetNames(List<string> names) => Preferences.SetString(NamesKey, names.Count > 0 ? string.Join('\n', names) : null);

    private static SavedGame Describe(string name)
    {
        var record = Preferences.GetString(KeyOf(name));
        var description = record is null ? "" : record[..Math.Max(0, record.IndexOf('\n'))];
        return new(name) { Description = description, PlayTime = PersistenceAdapter.UnpackMeta(description, ..description.Length).PlayTime };
    }
}
