using System.Threading.Tasks;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>What screens ask before they offer something for an advert.</summary>
public static class AdvertOffers
{
    private static (int Minutes, string Text) _wait;

    /// <summary>Whether there is an advert to watch.</summary>
    // Without a service a watch is but a moment's wait, which can always be had.
    public static bool IsReady => Game.Instance?.AdvertManager is { } adverts && (adverts.Adapter is null || adverts.GetIsAdvertReady());

    /// <summary>Until there is one.</summary>
    public static int MinutesLeft => IsReady ? 0 : Game.Instance?.AdvertManager?.GetMinutesLeft() ?? 0;

    /// <summary>Stands on whatever an advert pays for, and says when that comes.</summary>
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

    /// <summary>Whether there is one; without one the player is told so.</summary>
    /// <param name="otherWay">How else the same can be had, if there is a way.</param>
    public static bool RequireAdvert(string? otherWay = null)
    {
        if (IsReady)
            return true;
        // The second press of a double click sees the advert that the first one began.
        if (Game.Instance?.AdvertManager is not { Adapter.State.IsShowing: true })
            UIPlay.Instance?.ShowMessage("Advert", otherWay is null ? GetRefusal() : $"{GetRefusal()} {otherWay}");
        return false;
    }

    /// <summary>Shows one, and says whether it was watched.</summary>
    public static async ValueTask<bool> Watch(string? otherWay = null) => RequireAdvert(otherWay) && await Game.Instance!.AdvertManager!.BeginAdWatch();

    /// <summary>Why there is none, and when there will be.</summary>
    public static string GetRefusal() => Game.Instance?.AdvertManager?.GetMinutesLeft() is > 0 and var minutes
        ? $"There is nothing to watch yet. The next advert comes in {minutes} min."
        : "There is nothing to watch yet. Try again in a moment.";
}
