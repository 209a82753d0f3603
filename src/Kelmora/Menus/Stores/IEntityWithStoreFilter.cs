using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Leaves out some of what its store has.</summary>
public interface IEntityWithStoreFilter
{
    bool StoreItemFilter(StoreContext context, StoreItem item);
}
