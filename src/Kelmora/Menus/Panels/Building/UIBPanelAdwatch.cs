using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The base fuses by itself for a while, for an advert.</summary>
public class UIBPanelAdwatch : UIBPanelExtra
{
    public StoreItem? Item;
    public int DurationMinutes = 60;

    /// <summary>Shows "RTime".</summary>
    public DynamicText DynamicText = new();

    /// <summary>There while it runs, and while it does not.</summary>
    public SceneObject? GO_Activated;
    public SceneObject? GO_Deactivated;

    /// <summary>On the button: what it offers, or when that can be had.</summary>
    public Text? WatchText;

    public Button? WatchButton;

    private int _shownSeconds = -1;

    private BaseSegment? Segment => (Panel?.Component as MonoEntity)?.Segment;

    public void BeginAdWatch() => UITurretStore.OfferAutoFuse(Segment, Item, DurationMinutes).Forget();

    protected override void OnFrame()
    {
        if (Item is null)
            return;
        var running = Segment?.StoreContext?.GetTimedPurchase(Item) ?? default;
        var isRunning = running.Item is not null;
        if (GO_Activated is not null)
            GO_Activated.Active = isRunning;
        if (GO_Deactivated is not null)
            GO_Deactivated.Active = !isRunning;
        WatchButton?.Interactable = AdvertOffers.IsReady;
        if (WatchText is not null && !isRunning)
            WatchText.Value = AdvertOffers.Label;
        var seconds = (int)running.Timer.TotalSeconds;
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        DynamicText.SetDynamic("RTime", TimeSpan.FromSeconds(seconds));
        DynamicText.Push();
    }
}
