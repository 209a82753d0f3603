using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The cards of a store.</summary>
[StandIn]
public class UIStorePanel : Component
{
    [NotAuthored] public IEntityWithStoreFilter? ItemFilter;
    [NotAuthored] public IEntityWithStoreEnabled? ItemTiersEnabled;

    /// <summary>Chooses what is shown before all others.</summary>
    [NotAuthored] public IEntityWithStoreHeroItem? HeroItemSource;

    /// <summary>Brings a list of its own.</summary>
    [NotAuthored] public IEntityWithStoreItems? ItemsSource;

    [NotAuthored] public IEntityModifyTier? TierModifier;

    /// <summary>True when a tap on a card was for somebody else.</summary>
    [NotAuthored] public Func<UIStoreItem, bool>? OnSelectEvent;

    /// <summary>Somebody tried to buy something.</summary>
    [NotAuthored] public Action<StoreContext, UIStoreItem, StorePurchaseResult>? OnPurchaseEvent;

    public virtual StoreContext? Store { get; private set; }
    public uint Mask { get; set; } = uint.MaxValue;

    public virtual void Initialise(StoreContext? store, uint mask) => (Store, Mask) = (store, mask);
}
