namespace Kelmora.Menus;

/// <summary>Brings a list of its own to sell.</summary>
public interface IEntityWithStoreItems
{
    /// <summary>False when it has none. Without a list it only tells that.</summary>
    bool GetStoreItems(List<StoreItemPair>? items);
}
