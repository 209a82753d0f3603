using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Lets the base fuse turrets by itself for a while, in return for an advert.</summary>
public class UIBPanelAdwatch : UIBPanelExtra
{
    public StoreItem? Item;
    public int DurationMinutes = 60;

    /// <summary>The text "RTime".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Shown while the base fuses by itself. <see cref="GO_Deactivated"/> is shown otherwise.</summary>
    public SceneObject? GO_Activated;
    public SceneObject? GO_Deactivated;

    /// <summary>The text on the button: the offer, or when the next advert comes.</summary>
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
