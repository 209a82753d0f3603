/*
 * Stores each saved game as one string in Preferences, under a key made of a fixed prefix and the
 * game's name. No separate index exists: the list of games is found by scanning the keys, and
 * descriptions are cut from the stored strings. Every operation first asks the platform whether a
 * player is signed in, and touches no record when there is none. Answers are given during the
 * call, except that a commit answers once its flush has ended.
 */
using System.Text;
using System.Threading.Tasks;

namespace Kelmora.Persistence;

/// <summary>
/// Keeps the copies of saved games for <see cref="LocalGames"/>, beside the saves of this machine. Each is a line of
/// description, followed by the save.
/// </summary>
internal sealed class LocalSavedGames(IGamesPlatform platform) : ISavedGames
{
    private const string Prefix = "LocalGames/";

    // Earlier versions kept a list of names under this key.
    private const string OldNamesKey = Prefix + "Names";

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
        // The name is checked first, so a bad one gives BadInput even while the player is signed
        // out.
        var status = IsName(name) ? Status : ServiceStatus.BadInput;
        answer(status, status == ServiceStatus.Success ? Describe(name) : null);
    }

    public void Read(SavedGame game, Action<ServiceStatus, byte[]?> answer)
    {
        var record = Status == ServiceStatus.Success ? Preferences.GetString(KeyOf(game.Name)) : null;
        // Without a line break IndexOf gives -1, so the slice starts at 0 and the whole record
        // counts as the save. A key that exists but yields no string is an error; a missing key is
        // an empty save.
        if (record is not null)
            answer(ServiceStatus.Success, Encoding.UTF8.GetBytes(record[(record.IndexOf('\n') + 1)..]));
        else if (Status == ServiceStatus.Success && Preferences.Has(KeyOf(game.Name)))
            answer(ServiceStatus.InternalError, null);
        else
            answer(Status, Status == ServiceStatus.Success ? [] : null);
    }

    /// <summary>
    /// The first line break ends the description, so one inside it would push its remainder into
    /// the save.
    /// </summary>
    public void Commit(SavedGame game, string description, TimeSpan playTime, byte[] data, Action<ServiceStatus> answer) =>
        Keep(game, description.ReplaceLineEndings(" "), playTime, data, answer).Forget();

    public void Delete(SavedGame game)
    {
        if (Status != ServiceStatus.Success)
            return;
        Preferences.Delete(KeyOf(game.Name));
        Preferences.Flush();
        game.Description = "";
        game.PlayTime = default;
    }

    private async ValueTask Keep(SavedGame game, string description, TimeSpan playTime, byte[] data, Action<ServiceStatus> answer)
    {
        var status = Status;
        if (status == ServiceStatus.Success)
        {
            // The data must be UTF-8 text, because it is kept as a string and encoded again when
            // read.
            Preferences.SetString(KeyOf(game.Name), $"{description}\n{Encoding.UTF8.GetString(data)}");
            // The object takes the new values only after the flush succeeds.
            if (await Preferences.BeginFlush())
            {
                game.Description = description;
                game.PlayTime = playTime;
            }
            else
            {
                status = ServiceStatus.InternalError;
            }
        }
        answer(status);
    }

    private static string KeyOf(string name) => Prefix + name;

    /// <summary>Whether the name can be part of a file name on every system.</summary>
    private static bool IsName(string name) =>
        name is { Length: > 0 and <= LongestName } && name[0] != '.' && name.AsSpan().IndexOfAnyExcept(NameLetters) < 0;

    private static readonly System.Buffers.SearchValues<char> NameLetters =
        System.Buffers.SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789._-");

    private static List<string> Names()
    {
        var names = new List<string>();
        foreach (var key in Preferences.Keys)
            if (key.StartsWith(Prefix, StringComparison.Ordinal) && key != OldNamesKey)
                names.Add(key[Prefix.Length..]);
        return names;
    }

    private static SavedGame Describe(string name)
    {
        var record = Preferences.GetString(KeyOf(name));
        // For "Day 3\nabc" the break is at 5, which gives "Day 3"; with no break the description
        // is empty.
        var description = record is null ? "" : record[..Math.Max(0, record.IndexOf('\n'))];
        // The play time is unpacked from the description, as the record has no field for it.
        return new(name) { Description = description, PlayTime = PersistenceAdapter.UnpackMeta(description, ..description.Length).PlayTime };
    }
}
