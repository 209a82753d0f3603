using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Mathematics;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>
/// Lets the player choose what a base gets for a won wave: one of two gifts, or both for an advert. The box stays until he has
/// chosen.
/// </summary>
public sealed class DLG_BaseSegmentBonus : DialogBox, IUIStoreContext
{
    private const int MostCards = 2;
    private const float PopDuration = 0.3f;
    private const float PopInterval = 0.1f;
    private const float ButtonDelay = 0.5f;
    private const float SettleSeconds = 1;

    /// <summary>The texts "Name" and "Level", and those of the button for both gifts, "Both" and "Wait".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The button that gives both gifts for an advert.</summary>
    public Button? BtnBoth;

    /// <summary>All gifts. Two of them are offered at a time.</summary>
    public StoreItem[] BonusItems = [];

    /// <summary>The template of a card for one gift.</summary>
    public UIStoreItem? ItemTemplate;

    private static readonly Easing.EBubble ButtonPop = new(3, 1, 1);

    private readonly List<StoreItem> _offered = [];

    private UIItemBinding<StoreItemPair, UIStoreItem>? _items;
    private bool _isGiven;
    private bool _isWatching;
    private TimeScaleManager.Reference _rest;

    public BaseSegment? Segment { get; private set; }
    public StoreContext? Store => Segment?.StoreContext;

    private bool CanGive => IsActive && !_isGiven && !_isWatching;

    /// <summary>True while the player has not chosen from the last offer.</summary>
    private bool IsOwing => !_isGiven && _offered.Count > 0;

    /// <summary>
    /// Offers a gift for a base. When another box has replaced an offer before the player chose, that offer comes again first.
    /// </summary>
    public Awaiter InitialiseAndShow(BaseSegment segment)
    {
        if (IsOwing)
        {
            Show();
            return GetAwaiter();
        }
        Segment = segment;
        _isGiven = false;
        Show();
        DynamicText.SetDynamic("Name", segment.Configuration.Name ?? "");
        DynamicText.SetDynamic("Level", segment.Level + 1, NumberFormat.Clicker);
        DynamicText.Push();
        _offered.Clear();
        // Leaves out what the base can't get more of, and what has no effect there.
        foreach (var item in BonusItems)
            if (Store is { } store && !item.GetIsMaxed(store) && item.GetTier(store).Modification?.Verify(store) != false)
                _offered.Add(item);
        // The random numbers depend on the wave and the saved game, so that closing the window brings no other gifts.
        var seed = (uint)(segment.SegmentId * BaseSegment.LevelCount + segment.Level - (segment.StoreContext?.OwedGifts ?? 0));
        foreach (var digit in segment.World?.Play?.SaveChannel ?? "")
            seed = RandomSequence.Hash(seed ^ digit);
        var luck = new RandomSequence(seed);
        while (_offered.Count > MostCards)
            _offered.RemoveAt(luck.Below(_offered.Count));
        if (_offered.Count == 0)
            MarkGiven(segment);
        if (ItemTemplate is not null)
        {
            _items ??= new(ItemTemplate);
            using var pass = _items.BeginFilling();
            foreach (var item in _offered)
                pass.RequireItem(new StoreItemPair(Store, item));
        }
        return GetAwaiter();
    }

    public int GetItemTierLimit(UIStoreItem item) => int.MaxValue;
    public Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state) => null;
    public void ModifyTier(ref StoreItem.TierData tier) { }

    public void SelectItem(UIStoreItem item)
    {
        if (!CanGive || item.Item is not { Store: { } store, Item: { } gift })
            return;
        MarkGiven(Segment);
        Log.Message($"Selected {item.Item}");
        store.ForcePurchase(gift);
        Hide();
    }

    /// <summary>Called by the button that gives both gifts for an advert.</summary>
    public void AdwatchBoth() => WatchForBoth().Forget();

    /// <summary>
    /// A click beside the cards doesn't close the box, so that no gift is lost. The cards move to ask for a choice.
    /// </summary>
    public override bool SendBack()
    {
        if (!IsActive || !IsOwing)
            return base.SendBack();
        Ask();
        return true;
    }

    public override void Deactivate()
    {
        _rest.Dispose();
        base.Deactivate();
    }

    protected override void OnDisable()
    {
        _rest.Dispose();
        base.OnDisable();
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        var time = TimeSinceActivation;
        // The box may open under the hand of a player who is walking, and a gift can't be given back: no press begins in its first second.
        if (time < SettleSeconds - PointerSystem.SeeingSeconds)
            PointerSystem.Current?.Renew(SceneObject);
        // The world rests while the player chooses, but only after a second, when pages such as the map have slid out.
        if (IsActive && time > SettleSeconds)
            TimeScaleManager.Rest(ref _rest);
        for (var i = 0; i < _items?.Count; i++)
            _items[i].Transform.LocalScale = new(Easing.PowerOut(0, 1, 3, Scalar.Clamp01((time - PopInterval * i) / PopDuration)) * ChoiceSize);
        if (BtnBoth is null)
            return;
        BtnBoth.Transform.LocalScale = new(ButtonPop.Evaluate(time - ButtonDelay));
        BtnBoth.SceneObject.Active = _offered.Count > 1;
        BtnBoth.Interactable = CanGive && AdvertOffers.IsReady;
        DynamicText.SetDynamic("Both", AdvertOffers.IsReady ? "Take both by advert" : "Both by advert");
        DynamicText.SetDynamic("Wait", AdvertOffers.IsReady ? "" : AdvertOffers.Label);
        DynamicText.Push();
    }

    private async ValueTask WatchForBoth()
    {
        if (!CanGive || Store is not { } store || Game.Instance?.AdvertManager is not { } adverts)
            return;
        // Another offer may be shown by the end of the advert, so the gifts of this one are kept here.
        var (segment, gifts) = (Segment, _offered.ToArray());
        _isWatching = true;
        bool isWatched;
        try { isWatched = await adverts.BeginAdWatch(); }
        finally { _isWatching = false; }
        if (!isWatched || !store.IsAlive())
            return;
        Log.Message("Purchasing both");
        foreach (var gift in gifts)
            store.ForcePurchase(gift);
        MarkGiven(segment);
        if (ReferenceEquals(Segment, segment))
            Hide();
    }

    private void MarkGiven(BaseSegment? segment)
    {
        if (segment?.StoreContext is { OwedGifts: > 0 } store)
            store.OwedGifts--;
        _isGiven |= ReferenceEquals(Segment, segment);
    }
}
