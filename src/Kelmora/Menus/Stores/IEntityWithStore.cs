using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Sells the items of a store that share a bit with its mask.</summary>
public interface IEntityWithStore
{
    uint StoreMask { get; }
    StoreContext? StoreContext { get; }
}
