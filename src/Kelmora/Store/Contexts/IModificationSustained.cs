namespace Kelmora.Store;

/// <summary>Takes part in a store's state without being bought there, as a working building does.</summary>
public interface IModificationSustained
{
    bool Apply(StoreContext context);
}
