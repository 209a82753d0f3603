using System.Threading.Tasks;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>Tells screens whether they can offer something for an advert.</summary>
public static class AdvertOffers
{
    private static (int Minutes, string Text) _wait;

    /// <summary>Whether there is an advert to watch. Without a service for adverts, this is always true.</summary>
    public static bool IsReady => Game.Instance?.AdvertManager is { } adverts && (adverts.Adapter is null || adverts.GetIsAdvertReady());

    /// <summary>Minutes until the next advert; 0 when there is one now.</summary>
    public static int MinutesLeft => IsReady ? 0 : Game.Instance?.AdvertManager?.GetMinutesLeft() ?? 0;

    /// <summary>The text for buttons that cost an advert. It says when the next advert comes.</summary>
    public static string Label
    {
        get
        {
            var minutes = MinutesLeft;
            if (minutes == 0)
                return "Watch";
            if (minutes != _wait.Minutes)
                _wait = (minutes, $"In {minutes} min");
            return _wait.Text;
        }
    }

    /// <summary>Whether there is an advert to watch. When there is none, the player is told so.</summary>
    /// <param name="otherWay">Another way to get the same item; null when there is none.</param>
    public static bool RequireAdvert(string? otherWay = null)
    {
        if (IsReady)
            return true;
        // The second click of a double click comes while the advert of the first is already shown, and is ignored.
        if (Game.Instance?.AdvertManager is not { Adapter.State.IsShowing: true })
            UIPlay.Instance?.ShowMessage("Advert", otherWay is null ? GetRefusal() : $"{GetRefusal()} {otherWay}");
        return false;
    }

    /// <summary>Shows an advert. True when the player has watched it.</summary>
    public static async ValueTask<bool> Watch(string? otherWay = null) => RequireAdvert(otherWay) && await Game.Instance!.AdvertManager!.BeginAdWatch();

    /// <summary>The text that tells that there is no advert, and when the next one comes.</summary>
    public static string GetRefusal() => Game.Instance?.AdvertManager?.GetMinutesLeft() is > 0 and var minutes
        ? $"There is nothing to watch yet. The next advert comes in {minutes} min."
        : "There is nothing to watch yet. Try again in a moment.";
}
