namespace Kelmora.Store;

/// <summary>Adds items to the catalogue of the <see cref="StoreManager"/>.</summary>
public interface IStoreItems
{
    void GetItems(List<StoreItem> items);
}
