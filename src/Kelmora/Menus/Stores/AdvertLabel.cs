using Kelmora.Foundation;

namespace Kelmora.Menus;

/// <summary>The words on a button that an advert pays for: what it gives, and when, if not now.</summary>
/// <param name="by">Says what is waited for, where there is room. There, the last advert for a while is called so, too.</param>
public sealed class AdvertLabel(string offer, string by = "")
{
    private const double AnswerSeconds = 3;

    private (bool IsReady, int Minutes) _shown;
    private double _refusedAt = double.MinValue;
    private string _text = "";

    /// <summary>The button was pressed too early.</summary>
    public void Refuse()
    {
        _refusedAt = Clock.UnscaledNow;
        AudioManager.Instance?.PlayResultSound(false);
    }

    public string Get(bool isReady)
    {
        var adverts = Game.Instance?.AdvertManager;
        // What was watched just now was the last.
        if (isReady && (by == "" || adverts?.GetMinutesLeft() > 0))
            return offer;
        var minutes = adverts?.GetMinutesLeft(afterNext: isReady) ?? 0;
        if (minutes <= 0)
            return isReady ? offer : "Nothing to watch yet";
        if ((isReady, minutes) != _shown)
            (_shown, _text) = ((isReady, minutes), isReady ? $"{offer}: last advert for {minutes} min" : $"{offer}{by} in {minutes} min");
        return !isReady && Clock.UnscaledNow - _refusedAt < AnswerSeconds ? "No advert before that" : _text;
    }
}
