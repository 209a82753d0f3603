using System.Globalization;
using System.Threading.Tasks;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>
/// A list of what the games service has stored for the player: achievements, scores, or saved games, which he can delete here.
/// </summary>
public class UIServiceList : DialogBox
{
    /// <summary>The texts "Title" and "Note".</summary>
    public DynamicText DynamicText = new();

    public UIServiceListItem? ItemTemplate;

    /// <summary>Shown while the list is empty.</summary>
    public SceneObject? GOEmpty;

    private readonly List<Entry> _entries = [];
    private UIItemBinding<Entry, UIServiceListItem>? _items;

    /// <param name="Meaning">The text of the tooltip.</param>
    /// <param name="Delete">Deletes the entry; null when that is not possible.</param>
    public sealed record Entry(string Name, string Value, string Meaning, Action? Delete = null);

    public void ShowAchievements(IReadOnlyDictionary<string, double> progress)
    {
        _entries.Clear();
        // The progress is the best of all games, because the present one may be new.
        foreach (var challenge in Game.Instance?.Play.World?.ChallengeSystem?.Challenges ?? [])
            if (challenge.ServiceAchievementId is { Length: > 0 } id)
                _entries.Add(new(challenge.Name, $"{Math.Floor(progress.GetValueOrDefault(id))} %",
                    $"{challenge.GenerateDisplayForTier(challenge.Tiers.Length - 1).Description} That is 100 %."));
        Begin("Achievements", "How far you ever came on the way to the last cup, on this machine.");
    }

    public void ShowScores(string board, IReadOnlyList<BoardScore> scores)
    {
        _entries.Clear();
        foreach (var (player, score, time) in scores)
            _entries.Add(new($"{_entries.Count + 1}  {player}, {time.ToLocalTime().ToString("d MMM yyyy", CultureInfo.InvariantCulture)}",
                score.ToString("N0", CultureInfo.InvariantCulture), "A better score goes above it."));
        Begin(board, "The best scores on this machine.");
    }

    public void ShowSaves(string title, ISavedGames saves, int limit) =>
        saves.FetchAll(isFresh: true, (_, games) => ShowSaves(title, saves, games, limit).Forget());

    private async ValueTask ShowSaves(string title, ISavedGames saves, IReadOnlyList<SavedGame> games, int limit)
    {
        var found = new List<Entry>();
        for (var i = 0; i < Math.Min(games.Count, limit); i++)
        {
            var game = games[i];
            var time = GameSaveLoader.ReadTime(await PersistenceAdapterService.Instance.CreateInstance(game.Name).ReadData());
            found.Add(new($"{SaveNames.Of(game.Name)}  {SaveNames.Of(time)}",
                TextExt.StringifyTime(game.PlayTime.ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus), "The page of saves loads it.", () =>
            {
                saves.Delete(game);
                ShowSaves(title, saves, limit);
            }));
        }
        _entries.Clear();
        _entries.AddRange(found);
        Begin(title, "The cloud keeps a second copy of your game, on this machine.");
    }

    private void Begin(string title, string note)
    {
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Note", note);
        DynamicText.Push();
        if (ItemTemplate is not null)
            (_items ??= new(ItemTemplate)).UpdateWithSource(_entries);
        GOEmpty?.Active = _entries.Count == 0;
        Show();
    }
}
