using Kelmora.Tests.Game;

namespace Kelmora.Tests.Campaign;

/// <summary>What was reached when, in the time that was played.</summary>
internal sealed class CampaignDiary(Action<string>? write)
{
    private readonly Dictionary<string, TimeSpan> _firsts = [];

    public List<string> Lines { get; } = [];

    /// <summary>Without absences.</summary>
    public TimeSpan Now { get; set; }

    public bool Has(string what) => _firsts.ContainsKey(what);
    public TimeSpan? When(string what) => _firsts.TryGetValue(what, out var time) ? time : null;

    /// <summary>Only the first time counts.</summary>
    public void First(string what)
    {
        if (_firsts.TryAdd(what, Now))
            Note(what);
    }

    public void Note(string what)
    {
        var purse = AuthoredGame.IsPlaying ? $"{AuthoredGame.Coins,12:#,0} c {AuthoredGame.Gems,4:0} g" : "";
        var line = $"{(int)Now.TotalHours}:{Now:mm\\:ss} {purse}  {what}";
        Lines.Add(line);
        write?.Invoke(line);
    }
}
