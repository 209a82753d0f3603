using Kelmora.Store;

namespace Kelmora;

/// <summary>Knows what the player has put into it.</summary>
public interface IEntitySellable
{
    ResourceSet GetTotalInvestment();
}
