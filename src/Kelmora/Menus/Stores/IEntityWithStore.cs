using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>An entity that sells the items of a store that share a bit with its mask.</summary>
public interface IEntityWithStore
{
    uint StoreMask { get; }
    StoreContext? StoreContext { get; }
}
