using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The cards of a store's items. A click on a card buys the item's next tier.</summary>
public partial class UIStorePanel : UIPlayComponent, IUIStoreContext
{
    public ShowFlags Show = ShowFlags.Unowned | ShowFlags.Purchased;

    /// <summary>A card that shows one item apart from the others.</summary>
    public UIStoreItem? HeroItem;

    /// <summary>The template of the cards. With <see cref="ShowFlags.Singleton"/> it is the only card.</summary>
    public UIStoreItem? ItemTemplate;

    public Sprite? Sprite_Complete;
    public Sprite? Sprite_Locked;

    /// <summary>Shown while there is nothing to buy.</summary>
    public SceneObject? GOEmpty;

    public AudioClipBundle? PurchaseSound;
    public AudioClipBundle? PurchaseFailSound;

    [NotAuthored] public IEntityWithStoreFilter? ItemFilter;
    [NotAuthored] public IEntityWithStoreEnabled? ItemTiersEnabled;

    /// <summary>Chooses the item that is shown before all others.</summary>
    [NotAuthored] public IEntityWithStoreHeroItem? HeroItemSource;

    /// <summary>Replaces the items of the store by a list of its own.</summary>
    [NotAuthored] public IEntityWithStoreItems? ItemsSource;

    [NotAuthored] public IEntityModifyTier? TierModifier;

    /// <summary>Called when the player clicks a card. Returns true when the click was handled there and must not buy.</summary>
    [NotAuthored] public Func<UIStoreItem, bool>? OnSelectEvent;

    /// <summary>Called after each attempt to buy an item.</summary>
    [NotAuthored] public Action<StoreContext, UIStoreItem, StorePurchaseResult>? OnPurchaseEvent;

    private readonly List<StoreItemPair> _found = [];
    private UIItemBinding<StoreItemPair, UIStoreItem>? _cards;

    [Flags]
    public enum ShowFlags : byte
    {
        Unowned = 1,
        Purchased = 2,
        Maxed = 4,

        /// <summary>Shows one fixed card in place of a list.</summary>
        Singleton = 8,

        CheckIsAvailable = 16,
    }

    protected UIItemBinding<StoreItemPair, UIStoreItem>? Cards => _cards;

    public virtual StoreContext? Store { get; private set; }
    public uint Mask { get; set; } = uint.MaxValue;
    public bool IsShowSingleton => (Show & ShowFlags.Singleton) != 0;
    public bool CheckIsAvailable => (Show & ShowFlags.CheckIsAvailable) != 0;

    public virtual void Initialise(StoreContext? store, uint mask)
    {
        Store = store;
        Mask = mask;
        if (IsShowSingleton || ItemTemplate is null)
            return;
        _cards ??= new(ItemTemplate);
        _cards.Clear(0);
    }

    public void GetStoreItems(List<StoreItemPair> items)
    {
        if (ItemsSource?.GetStoreItems(items) == true || Store is not { } store)
            return;
        foreach (var item in store.AvailableItems)
            if (((uint)item.MaskId & Mask) != 0)
                items.Add(new(store, item));
    }

    /// <summary>Whether an item is listed.</summary>
    public bool ApplyItemFilter(StoreItemPair pair)
    {
        if (pair is not { Store: { } store, Item: { } item } || ItemFilter?.StoreItemFilter(store, item) == false)
            return false;
        var status = item.GetIsMaxed(store) ? ShowFlags.Maxed : pair.GetIsPurchased() ? ShowFlags.Purchased : ShowFlags.Unowned;
        if ((Show & status) == 0)
            return false;
        if (CheckIsAvailable && item is IStoreItemAvailable limited && World is { } world && !limited.GetIsAvailable(world))
            return false;
        return store is not IStoreContextFilter filter || filter.GetIsItemValid(item);
    }

    public bool GetHasItems()
    {
        if (_cards is { Count: > 0 } || IsShowSingleton && ItemTemplate is { Item.IsValid: true })
            return true;
        FindItems();
        foreach (var pair in _found)
            if (ApplyItemFilter(pair))
                return true;
        return false;
    }

    public virtual int GetItemTierLimit(UIStoreItem item) =>
        item.Item is { Store: { } store, Item: { } sold } ? ItemTiersEnabled?.StoreItemTiersEnabled(store, sold) ?? int.MaxValue : int.MaxValue;

    public int GetMissingLevel(UIStoreItem item) =>
        item.Item is { Store: { } store, Item: { } sold } && !sold.GetIsMaxed(store) && store.GetNextTier(sold) is var next && next >= GetItemTierLimit(item)
            ? ItemTiersEnabled?.GetLevelForTier(next) ?? 0 : 0;

    public virtual Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state) =>
        (state & StoreItemStates.Locked) != 0 ? Sprite_Locked : (state & StoreItemStates.Purchased) != 0 ? Sprite_Complete : null;

    public virtual void ModifyTier(ref StoreItem.TierData tier) => TierModifier?.ModifyTier(ref tier);

    protected override void OnFrame()
    {
        FindItems();
        ShowHeroItem();
        if (ItemTemplate is not null && _cards is not null)
        {
            var isOpening = _cards.Count == 0;
            using var pass = _cards.BeginFilling();
            foreach (var pair in _found)
                if (ApplyItemFilter(pair) && !(HeroItem is not null && HeroItem.Item == pair))
                    pass.RequireItem(pair);
            // Items that can't be bought, or have no tier left, are moved to the end when the panel opens. After that no card
            // changes its place, so that the player clicks the right one.
            for (var i = 0; isOpening && i < _cards.Count; i++)
                if (_cards[i].Item is { Store: { } store, Item: { } item } && (item.GetIsMaxed(store) || GetMissingLevel(_cards[i]) > 0))
                    _cards[i].Transform.SiblingIndex = int.MaxValue;
        }
        if (GOEmpty is not null)
            GOEmpty.Active = _cards is not { Count: > 0 };
    }

    private void FindItems()
    {
        _found.Clear();
        GetStoreItems(_found);
    }

    private void ShowHeroItem()
    {
        if (HeroItem is null)
            return;
        var shown = HeroItemSource?.StoreHeroItem ?? default;
        for (var i = 0; HeroItemSource is null && !shown.IsValid && i < _found.Count; i++)
            if (ApplyItemFilter(_found[i]))
                shown = _found[i];
        if (HeroItem.Item != shown || HeroItem.SceneObject.Active != shown.IsValid)
            HeroItem.Initialise(shown);
    }
}
