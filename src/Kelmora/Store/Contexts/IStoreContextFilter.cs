namespace Kelmora.Store;

/// <summary>Leaves out items that make no sense in a store.</summary>
public interface IStoreContextFilter
{
    bool GetIsItemValid(StoreItem item);
}
