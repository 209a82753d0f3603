using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>An entity that leaves out some items of its store.</summary>
public interface IEntityWithStoreFilter
{
    bool StoreItemFilter(StoreContext context, StoreItem item);
}
