namespace Kelmora.Store;

/// <summary>The bank behind a store.</summary>
public interface IStoreBridge
{
    bool CanAfford(ResourceSet cost);

    /// <summary>The whole cost or nothing.</summary>
    bool Consume(ResourceSet cost);

    /// <summary>A purchase lets the counter show what came in.</summary>
    void Deliver(ResourceSet income, bool isPurchase);

    ResourceItemBase? GetResource(Currency? currency);
}
