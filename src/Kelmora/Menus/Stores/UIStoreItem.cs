namespace Kelmora.Menus;

/// <summary>The card of an item in a store.</summary>
[StandIn]
public class UIStoreItem : Component
{
    public StoreItemPair Item;
}
