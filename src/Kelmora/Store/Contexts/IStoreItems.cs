namespace Kelmora.Store;

/// <summary>Brings items of its own into the catalogue.</summary>
public interface IStoreItems
{
    void GetItems(List<StoreItem> items);
}
