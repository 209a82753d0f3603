/*
 * Shows how long the next free supply drop takes and calls one on request. OnAfterFrame turns the
 * radar's remaining time into the texts and the state of the button. DoSupplyDrop starts Drop,
 * which waits for an advert only when no supply is ready.
 */
using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Calls a supply drop: once a day for free, and otherwise for an advert.</summary>
public class UIBPanelRadar : UIBPanelExtra
{
    public Button? CallButton;

    /// <summary>The texts "Description", "Cue", and "Sign", which is shown while the drop costs an advert.</summary>
    public DynamicText DynamicText = new();

    public EBuildingRadar? Radar { get; private set; }

    public override void Initialise(UIBuildingPanel panel)
    {
        base.Initialise(panel);
        Radar = panel.Component as EBuildingRadar;
    }

    public void DoSupplyDrop() => Drop().Forget();

    protected override void OnAfterFrame()
    {
        if (!Radar.IsAlive())
            return;
        var time = Radar.TimeUntilNextSupply;
        var isWaiting = time > TimeSpan.Zero;
        var text = DynamicText.GetDynamic("Description");
        // Rounded up, so 90 seconds count as 2 minutes and 0 is left for a drop that is ready. The
        // number also serves as the hash, and the text is built again only when it changes.
        var minutes = isWaiting ? (int)Math.Ceiling(time.TotalMinutes) : 0;
        if (text.Hash != minutes)
            text.SetValue(isWaiting
                ? $"Next free supply drop available in {TextExt.StringifyTime(TimeSpan.FromMinutes(minutes), TextExt.TimeFormat.TinyMinutesPlus)}"
                : "Call in a supply drop with valuable resources.", minutes);
        DynamicText.SetDynamic("Sign", isWaiting ? "<icon=Advert>  " : "");
        DynamicText.SetDynamic("Cue", isWaiting ? AdvertOffers.Label : "Request");
        CallButton?.Interactable = !isWaiting || AdvertOffers.IsReady;
        DynamicText.Push();
    }

    private async ValueTask Drop()
    {
        // The local keeps the same radar across the wait, even if the panel gets another building.
        // It is tested again afterwards, since it may be gone by then.
        if (Radar is { } radar && radar.IsAlive() && (radar.HasSupplyReady || await AdvertOffers.Watch() && radar.IsAlive()))
            radar.ForceSupplyDrop();
    }
}
