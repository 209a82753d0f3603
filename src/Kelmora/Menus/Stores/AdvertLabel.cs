namespace Kelmora.Menus;

/// <summary>The words on a button that an advert pays for: what it gives, and when, if not now.</summary>
public sealed class AdvertLabel(string offer)
{
    private int _minutes;
    private string _wait = "";

    public string Get(bool isReady)
    {
        if (isReady)
            return offer;
        var minutes = Game.Instance?.AdvertManager?.GetMinutesLeft() ?? 0;
        if (minutes != _minutes)
            (_minutes, _wait) = (minutes, $"{offer} in {minutes} min");
        return minutes > 0 ? _wait : "Nothing to watch yet";
    }
}
