using Kelmora.Tests.Game;

namespace Kelmora.Tests.Campaign;

/// <summary>Notes when the simulated player reached something for the first time, and finds the dull stretches of the game.</summary>
internal sealed class CampaignDiary(Action<string>? write)
{
    private const int Listed = 8;

    private static readonly TimeSpan ShortBreak = TimeSpan.FromSeconds(30);

    private readonly Dictionary<string, TimeSpan> _firsts = [];
    private readonly List<(TimeSpan Begin, TimeSpan End)> _waits = [];
    private TimeSpan _enjoyed;

    public List<string> Lines { get; } = [];

    /// <summary>The time that was played, without absences.</summary>
    public TimeSpan Now { get; set; }

    public bool Has(string what) => _firsts.ContainsKey(what);
    public TimeSpan? When(string what) => _firsts.TryGetValue(what, out var time) ? time : null;

    /// <summary>Notes this the first time. False when it was noted before.</summary>
    public bool First(string what)
    {
        if (!_firsts.TryAdd(what, Now))
            return false;
        Note(what);
        return true;
    }

    public void Note(string what)
    {
        var purse = AuthoredGame.IsPlaying ? $"{AuthoredGame.Coins,12:#,0} c {AuthoredGame.Gems,4:0} g" : "";
        var line = $"{Format(Now)} {purse}  {what}";
        Lines.Add(line);
        write?.Invoke(line);
    }

    /// <summary>Notes that the player does something worth doing, and not just another crate.</summary>
    public void Enjoy()
    {
        if (Now - _enjoyed > ShortBreak)
            _waits.Add((_enjoyed, Now));
        _enjoyed = Now;
    }

    /// <summary>Notes the longest stretches without anything new, and those in which the player only had crates to open.</summary>
    public void ListDullest()
    {
        var times = _firsts.Values.Append(Now).Order().ToArray();
        List("nothing new", times.Skip(1).Select((time, i) => (times[i], time)));
        List("nothing to do but crates", _waits);

        void List(string what, IEnumerable<(TimeSpan Begin, TimeSpan End)> stretches) => Note($"{what}: " + string.Join(", ",
            stretches.OrderByDescending(stretch => stretch.End - stretch.Begin).Take(Listed)
                .Select(stretch => $"{Format(stretch.Begin)} for {(stretch.End - stretch.Begin).TotalMinutes:0.0} min")));
    }

    private static string Format(TimeSpan time) => $"{(int)time.TotalHours}:{time:mm\\:ss}";
}
