namespace Kelmora.Store;

/// <summary>A store that leaves out items which would have no effect there.</summary>
public interface IStoreContextFilter
{
    bool GetIsItemValid(StoreItem item);
}
