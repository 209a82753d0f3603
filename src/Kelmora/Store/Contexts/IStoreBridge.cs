namespace Kelmora.Store;

/// <summary>The player's money, from which a store takes its prices.</summary>
public interface IStoreBridge
{
    bool CanAfford(ResourceSet cost);

    /// <summary>Takes the whole cost. Returns false, and takes nothing, when the player can't pay it.</summary>
    bool Consume(ResourceSet cost);

    /// <summary>
    /// Adds an income to the player's money. For a purchase, the counter rises slowly, so that the player sees it.
    /// </summary>
    void Deliver(ResourceSet income, bool isPurchase);

    ResourceItemBase? GetResource(Currency? currency);
}
