using Kelmora.Menus;
using Kelmora.Persistence;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Persistence;

/// <summary>Several players share one machine. Each finds his own game in the list, whatever the others do.</summary>
public sealed class SeveralGamesTests : IDisposable
{
    private const int Evenings = 12;
    private const int DeedsInRun = 100;

    // Saves that are less than a minute apart replace each other, which may happen twice.
    private const int NearlySame = 2;

    private static readonly int Runs = int.TryParse(Environment.GetEnvironmentVariable("KELMORA_SAVE_RUNS"), out var runs) ? runs : 20;

    private readonly GameWorld _game = new();
    private readonly ScriptedGames _cloud = new();

    public SeveralGamesTests() => _game.Extend = _ => GamesService.RequireGamesService(_cloud);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(60, false)]
    [InlineData(118, true)]
    [InlineData(300, false)]
    [InlineData(300, true)]
    public void Going_back_to_ones_own_game_leaves_the_other_one_in_the_list(int minutes, bool hasCloud)
    {
        _cloud.LocalUser = hasCloud ? new("Odda") : null;
        _game.Start();
        var first = PlayEvening(171);
        SaveByHand();
        StartOver();
        PlayEvening(minutes / 2);
        _game.Start();
        var second = PlayEvening(minutes - minutes / 2);
        Load(PersistenceAdapterPP.CustomKey);
        for (var evening = 1; evening <= Evenings; evening++)
        {
            Assert.Equal(first, PlayEvening(2));
            AssertListed(second, minutes);
            if (hasCloud)
                Assert.Equal([first, second], _cloud.Kept.Values.Select(copy => copy.Description.Split(':')[1]));
            _game.Start();
        }
        AssertListed(first, 171 + 2 * Evenings);
    }

    [Theory]
    [InlineData(60, false)]
    [InlineData(300, true)]
    public void A_save_by_hand_is_not_lost_when_another_game_takes_its_place(int minutes, bool hasCloud)
    {
        _cloud.LocalUser = hasCloud ? new("Odda") : null;
        _game.Start();
        var first = PlayEvening(180);
        SaveByHand();
        StartOver();
        var second = PlayEvening(minutes);
        SaveByHand();
        Assert.Equal(second, PersistenceAdapterPP.Instance.TryGetMeta(PersistenceAdapterPP.CustomKey).ChannelKey);
        StartOver();
        for (var evening = 1; evening <= Evenings; evening++)
        {
            PlayEvening(50);
            _game.Start();
        }
        AssertListed(first, 180);
        AssertListed(second, minutes);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Looking_at_a_new_game_again_and_again_keeps_the_saves_of_ones_own(bool closes)
    {
        for (var evening = 1; evening <= Evenings; evening++)
        {
            _game.Start();
            PlayEvening(60);
        }
        SaveByHand();
        var moments = List()[1..].ConvertAll(PersistenceAdapterPP.Instance.TryGetMeta);
        for (var look = 1; look <= Evenings; look++)
        {
            StartOver();
            PlayEvening(0.5);
            if (closes)
            {
                _game.Start();
                PlayEvening(0.2);
            }
            Load(PersistenceAdapterPP.CustomKey);
        }
        var list = List().ConvertAll(PersistenceAdapterPP.Instance.TryGetMeta);
        Assert.Empty(moments.Except(list));
        Assert.Single(list, save => save.ChannelKey != moments[0].ChannelKey);
    }

    [Fact]
    public void Starting_over_deletes_only_the_players_own_game_and_not_one_that_could_not_be_read()
    {
        _game.Log.Expect("later version");
        _game.Start();
        var first = PlayEvening(180);
        MakeLater();
        _game.Start();
        StartOver();
        PlayEvening(10);
        AssertListed(first, 180);
    }

    /// <summary>
    /// A game only leaves the list when that game itself is started over. Of each game, the save that was played longest stays.
    /// </summary>
    [Fact]
    public void Each_game_stays_in_the_list_whatever_is_done_with_saves()
    {
        _game.Log.Expect("later version");
        for (var run = 0; run < Runs; run++)
        {
            Preferences.Open(null);
            _cloud.Kept.Clear();
            _cloud.LocalUser = run % 2 == 0 ? new("Odda") : null;
            _game.Start();
            var random = new Random(run);
            var minutes = new Dictionary<string, double>();
            var done = new List<string>();
            for (var deed = 0; deed < DeedsInRun; deed++)
            {
                done.Add(Do(random, minutes));
                foreach (var (game, expected) in minutes)
                    Assert.True(Longest(List(), game) > expected - NearlySame,
                        $"Run {run}: {game} was played for {expected} minutes, and is there with {Longest(List(), game)}:\n{string.Join('\n', done)}");
            }
        }
    }

    /// <summary>Carries out an action, and notes how long each game in the list must have been played.</summary>
    private string Do(Random random, Dictionary<string, double> minutes)
    {
        var own = _game.Play.SaveChannel!;
        switch (random.Next(100))
        {
            case < 30:
                // The cloud is saved to only after some time.
                _game.Time.Advance(random.Next(1000));
                _game.Step();
                PlayEvening(random.Next(4) * random.Next(40));
                NoteOwn();
                return $"{own} is played";
            case < 60:
                _game.Start();
                return "closed";
            case < 80 when List().Concat(_cloud.Kept.Keys).ToList() is { Count: > 0 } keys:
                var key = keys[random.Next(keys.Count)];
                NoteOwn();
                Load(key, _cloud.Kept.ContainsKey(key) ? UIMenuGameSaves.Sources.Cloud : UIMenuGameSaves.Sources.Local);
                return $"{own} makes way for {key}";
            case < 90:
                SaveByHand();
                NoteOwn();
                return $"{own} is saved by hand";
            case < 96:
                minutes[own] = Longest(List().FindAll(key => key != "P_Save"), own);
                StartOver();
                return $"{own} is begun anew";
            case < 98 when PersistenceAdapterPP.GetSaveExists("P_Save"):
                MakeLater();
                _game.Start();
                return "a later version was here";
            default:
                _cloud.LocalUser = _cloud.LocalUser is null ? new("Odda") : null;
                return "signed in or out";
        }

        void NoteOwn() => minutes[own] = Math.Max(minutes.GetValueOrDefault(own), _game.World.ChallengeSystem!.Statistics.ActiveGameTime.TotalMinutes);
    }

    /// <summary>Plays and saves. Returns the name of the game.</summary>
    private string PlayEvening(double minutes)
    {
        _game.World.ChallengeSystem!.Statistics.ActiveGameTime += TimeSpan.FromMinutes(minutes);
        _game.Game.SaveGame();
        return _game.Play.SaveChannel!;
    }

    private void SaveByHand() => _game.Add<UIMenuGameSaves>().SaveToCustomSlot().Forget();

    private void StartOver()
    {
        _game.Game.ResetSaveGame();
        AwaitStart();
    }

    private void Load(string key, UIMenuGameSaves.Sources source = UIMenuGameSaves.Sources.Local)
    {
        var item = _game.Add<UIMenuGameSaveItem>();
        item.Initialise(source, key);
        _game.Add<UIMenuGameSaves>().LoadSave(item).Forget();
        AwaitStart();
    }

    private void AwaitStart() => _game.RunUntil(() => Kelmora.Game.Instance.IsAlive() && _game.Play.IsLoaded);

    /// <summary>Makes the last save look like one of a later version, which this one can't read.</summary>
    private static void MakeLater()
    {
        var record = Preferences.GetString("P_Save")!;
        var form = record.IndexOf("}R{", StringComparison.Ordinal) + 3;
        Preferences.SetString("P_Save", $"{record[..form]}fw{record[(form + 2)..]}");
    }

    private static List<string> List()
    {
        var keys = new List<string>();
        PersistenceAdapterPP.Instance.GetItems(keys);
        return keys;
    }

    private static void AssertListed(string game, double minutes)
    {
        var longest = Longest(List(), game);
        Assert.True(longest == minutes, longest == 0
            ? $"Game {game}, played for {minutes} minutes, has no save left in the list."
            : $"Game {game} was played for {minutes} minutes, and its longest save in the list has {longest}.");
    }

    /// <summary>The play time, in minutes, of a game's longest save among the keys; 0 when it has none.</summary>
    private static double Longest(List<string> keys, string game) =>
        keys.Select(PersistenceAdapterPP.Instance.TryGetMeta).Where(save => save.ChannelKey == game).Select(save => save.PlayTime.TotalMinutes)
            .DefaultIfEmpty().Max();
}
