using Kelmora.Foundation;

namespace Kelmora.Menus;

/// <summary>The words on a button that an advert pays for: what it gives, and when, if not now.</summary>
/// <param name="by">Says what is waited for, where there is room.</param>
public sealed class AdvertLabel(string offer, string by = "")
{
    private const double AnswerSeconds = 3;

    private int _minutes;
    private double _refusedAt = double.MinValue;
    private string _wait = "";

    /// <summary>The button was pressed too early.</summary>
    public void Refuse()
    {
        _refusedAt = Clock.UnscaledNow;
        AudioManager.Instance?.PlayResultSound(false);
    }

    public string Get(bool isReady)
    {
        if (isReady)
            return offer;
        var minutes = Game.Instance?.AdvertManager?.GetMinutesLeft() ?? 0;
        if (minutes <= 0)
            return "Nothing to watch yet";
        if (minutes != _minutes)
            (_minutes, _wait) = (minutes, $"{offer}{by} in {minutes} min");
        return Clock.UnscaledNow - _refusedAt < AnswerSeconds ? "No advert before that" : _wait;
    }
}
