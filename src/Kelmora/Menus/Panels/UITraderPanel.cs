using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>Changes one kind of money into another, at one price.</summary>
public class UITraderPanel : UICommandPanel
{
    private const int Given = 60;
    private const int Received = 50;

    /// <summary>What the player gives, and what he gets: each has its currency.</summary>
    public UIResourceDisplay? DisplaySource;
    public UIResourceDisplay? DisplayDestination;

    /// <summary>The button "Trade".</summary>
    public void Convert()
    {
        // Whoever could not receive anything shall not pay.
        var (source, destination) = (Play?.GetResource(DisplaySource?.Currency), Play?.GetResource(DisplayDestination?.Currency));
        if (source is not null && destination is not null && source.TakeWhole(Given))
        {
            destination.Deliver(Received);
            AudioManager.Instance?.PlayResultSound(true);
        }
        else
            PlayUI?.ShowMessage("Insufficient Resource", "You don't have enough to trade");
    }

    protected override void OnFirstFrame()
    {
        DisplaySource?.ConfigureAsStatic(Given, UIResourceDisplay.Types.Cost, DisplaySource.Currency);
        DisplayDestination?.ConfigureAsStatic(Received, UIResourceDisplay.Types.Reward, DisplayDestination.Currency);
    }
}
