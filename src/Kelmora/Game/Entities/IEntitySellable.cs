using Kelmora.Store;

namespace Kelmora;

/// <summary>An entity that knows how much the player has spent on it.</summary>
public interface IEntitySellable
{
    ResourceSet GetTotalInvestment();
}
