namespace Kelmora.Menus;

/// <summary>An entity with a list of its own items to sell.</summary>
public interface IEntityWithStoreItems
{
    /// <summary>Adds the items to a list; with null, adds nothing. False when the entity has no items.</summary>
    bool GetStoreItems(List<StoreItemPair>? items);
}
