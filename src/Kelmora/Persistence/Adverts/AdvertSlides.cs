using System.Globalization;
using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Persistence;

/// <summary>
/// An advert service that needs no network: it shows slides of text, and limits how often one can be watched.
/// </summary>
public sealed class AdvertSlides : Component, IAdvertService
{
    public string[] Slides = [];

    /// <summary>Seconds that a slide is shown.</summary>
    public float Duration = 5;

    /// <summary>Seconds after which a watched advert is available again.</summary>
    public float Rest = 1200;

    /// <summary>The number of adverts that can be available at a time.</summary>
    public int Kept = 1;

    public CrossSceneReference<UIAdvertSlide>? Page;

    private const string LastKey = "AdLast";

    private IAdvertListener? _listener;
    private string? _loading;
    private string? _showing;
    private double _fullTime;
    private double _endTime;
    private int _next;

    public void Initialise(bool testMode, IAdvertListener listener)
    {
        _listener = listener;
        if (testMode)
            Rest = 0;
        _next = Slides.Length > 0 ? Chance.Range(0, Slides.Length) : 0;
        _fullTime = Clock.UnscaledNow + GetRestLeft();
        listener.OnInitialized();
    }

    public void Load(string placement) => _loading = placement;

    public void Show(string placement)
    {
        _showing = placement;
        _endTime = Clock.UnscaledNow + Duration;
        _listener!.OnShowStarted(placement);
        if (Slides.Length > 0)
            ShowSlide(Slides[_next++ % Slides.Length]).Forget();
    }

    public float GetWait() => (float)Math.Max(0, _fullTime - Clock.UnscaledNow - (Kept - 1) * Rest);

    protected override void OnFrame()
    {
        if (_loading is { } loading && _showing is null && GetWait() <= 0)
        {
            _loading = null;
            _listener!.OnLoaded(loading);
        }
        if (_showing is not { } showing || Clock.UnscaledNow < _endTime)
            return;
        _showing = null;
        var others = Math.Max(0, _fullTime - Clock.UnscaledNow);
        _fullTime = Clock.UnscaledNow + others + Rest;
        Remember(others);
        _listener!.OnShowCompleted(showing, isCompleted: true);
        // This save holds both the watched advert and what it paid.
        Game.Instance?.SaveSoon();
    }

    /// <summary>
    /// Seconds until all adverts are available again. The time between two runs of the game counts. When the system
    /// clock was set back, the wait is limited to the longest possible one.
    /// </summary>
    private double GetRestLeft()
    {
        if (!long.TryParse(Preferences.GetString(LastKey), CultureInfo.InvariantCulture, out var last))
            return 0;
        var left = Rest - (Clock.UtcNow.Ticks - last) / (double)TimeSpan.TicksPerSecond;
        if (left <= Kept * Rest)
            return Math.Max(left, 0);
        Remember((Kept - 1) * Rest);
        return Kept * Rest;
    }

    /// <summary>Stores when the adverts will be available again. It is written to the disk with the next save.</summary>
    private static void Remember(double others) =>
        Preferences.SetString(LastKey, Clock.UtcNow.AddSeconds(others).Ticks.ToString(CultureInfo.InvariantCulture));

    private async ValueTask ShowSlide(string text)
    {
        if (Page is not null && await Page is { } page)
            page.Begin(text, (float)(_endTime - Clock.UnscaledNow));
    }
}
