using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>An item, and the store that sells it.</summary>
public readonly record struct StoreItemPair(StoreContext? Store, StoreItem? Item)
{
    public bool IsValid => Store is not null && Item is not null;

    public bool GetIsPurchased(int tier = 0) => Store is not null && Item?.GetIsPurchased(Store, tier) == true;
}
