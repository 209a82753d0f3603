namespace Kelmora.Store;

/// <summary>The bank behind a store.</summary>
public interface IStoreBridge
{
    bool CanAfford(ResourceSet cost);
    bool Consume(ResourceSet cost);
    void Deliver(ResourceSet income);
    ResourceItemBase? GetResource(Currency? currency);
}
