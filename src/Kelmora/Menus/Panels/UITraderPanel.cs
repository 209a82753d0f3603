using Kelmora.Engine.Interface;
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

    /// <summary>Says what he is after; and once the player has found all there is, and given it away, that he is content.</summary>
    public Text? Note;
    public string Wants = "";
    public string HasAll = "";

    /// <summary>Dead from then on.</summary>
    public Button? TradeButton;

    /// <summary>How what he wants is counted in the land.</summary>
    public string FindsId = "";

    /// <summary>The button "Trade".</summary>
    public void Convert()
    {
        // Whoever could not receive anything shall not pay.
        var (source, destination) = (Play?.GetResource(DisplaySource?.Currency), Play?.GetResource(DisplayDestination?.Currency));
        if (source is not null && destination is not null && source.TakeWhole(Given))
        {
            destination.Deliver(Received);
            ShowNote();
            AudioManager.Instance?.PlayResultSound(true);
        }
        else
            PlayUI?.ShowMessage("Insufficient Resource", "You don't have enough to trade");
    }

    /// <summary>A press on the dead button.</summary>
    public void Refuse()
    {
        if (TradeButton is not null)
            PlayUI?.ShowRefusal("There are none left to be found.", TradeButton.Transform);
    }

    public override void Activate()
    {
        base.Activate();
        ShowNote();
    }

    protected override void OnFirstFrame()
    {
        DisplaySource?.ConfigureAsStatic(Given, UIResourceDisplay.Types.Cost, DisplaySource.Currency);
        DisplayDestination?.ConfigureAsStatic(Received, UIResourceDisplay.Types.Reward, DisplayDestination.Currency);
    }

    private void ShowNote()
    {
        var isOver = World?.DisplayCollections?.FindCollectionById(FindsId) is { IsComplete: true }
            && Play?.GetResource(DisplaySource?.Currency)?.Amount < Given;
        Note?.Value = isOver ? HasAll : Wants;
        TradeButton?.Interactable = !isOver;
    }
}
