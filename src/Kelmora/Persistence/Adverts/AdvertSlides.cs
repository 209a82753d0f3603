using System.Globalization;
using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Persistence;

/// <summary>Adverts without a network: one slide after the other, each for a few seconds, with a rest in between.</summary>
public sealed class AdvertSlides : Component, IAdvertService
{
    public string[] Slides = [];

    /// <summary>Seconds that one is shown.</summary>
    public float Duration = 5;

    /// <summary>Seconds from one to the next.</summary>
    public float Rest = 1200;

    public CrossSceneReference<UIAdvertSlide>? Page;

    private const string LastKey = "AdLast";

    private IAdvertListener? _listener;
    private string? _loading;
    private string? _showing;
    private double _readyTime;
    private double _endTime;
    private int _next;

    public void Initialise(bool testMode, IAdvertListener listener)
    {
        _listener = listener;
        _next = Slides.Length > 0 ? Chance.Range(0, Slides.Length) : 0;
        _readyTime = Clock.UnscaledNow + GetRestLeft();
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

    public float GetWait() => (float)Math.Max(0, _readyTime - Clock.UnscaledNow);

    protected override void OnFrame()
    {
        if (_loading is { } loading && Clock.UnscaledNow >= _readyTime)
        {
            _loading = null;
            _listener!.OnLoaded(loading);
        }
        if (_showing is not { } showing || Clock.UnscaledNow < _endTime)
            return;
        _showing = null;
        _readyTime = Clock.UnscaledNow + Rest;
        Preferences.SetString(LastKey, Clock.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture));
        Preferences.BeginFlush();
        _listener!.OnShowCompleted(showing, isCompleted: true);
    }

    /// <summary>The rest goes on while nobody plays. A clock that was set back makes it no longer.</summary>
    private double GetRestLeft() =>
        long.TryParse(Preferences.GetString(LastKey), CultureInfo.InvariantCulture, out var last)
            ? Math.Clamp(Rest - (Clock.UtcNow.Ticks - last) / (double)TimeSpan.TicksPerSecond, 0, Rest)
            : 0;

    private async ValueTask ShowSlide(string text)
    {
        if (Page is not null && await Page is { } page)
            page.Begin(text, (float)(_endTime - Clock.UnscaledNow));
    }
}
