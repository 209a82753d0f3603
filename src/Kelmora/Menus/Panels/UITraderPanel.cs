using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>Exchanges one currency for another, at a fixed rate.</summary>
public class UITraderPanel : UICommandPanel
{
    private const int Given = 60;
    private const int Received = 50;

    /// <summary>The amount that the player gives. <see cref="DisplayDestination"/> is what he gets.</summary>
    public UIResourceDisplay? DisplaySource;
    public UIResourceDisplay? DisplayDestination;

    /// <summary>
    /// The text of the trader: <see cref="Wants"/>, or <see cref="HasAll"/> once the player has found and traded everything.
    /// </summary>
    public Text? Note;
    public string Wants = "";
    public string HasAll = "";

    /// <summary>The button "Trade", which is disabled once everything was traded.</summary>
    public Button? TradeButton;

    /// <summary>The id of the collection that counts the wanted items on the land.</summary>
    public string FindsId = "";

    /// <summary>Called by the button "Trade".</summary>
    public void Convert()
    {
        // The player only pays when he can receive the other currency.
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

    /// <summary>Called when the player clicks the disabled button.</summary>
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
