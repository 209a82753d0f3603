/*
 * Flattens a tree of catalogues into one list on first use, and builds an index by file id from
 * that list at the first lookup. Both are kept from then on, so a later change of Inherit has no
 * effect once the list is resolved. Separately, it tracks the stores that are registered with it,
 * to answer whether an item can be bought.
 */
using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A catalogue of buildings, including those of the catalogues it inherits from.</summary>
public class BuildingCollection : Asset
{
    [Authored] public BuildingCollection[] Inherit = [];
    [Authored] public EBuilding[] Own = [];

    private EBuilding[]? _buildingCache;
    private Dictionary<string, EBuilding>? _buildingsById;
    private readonly List<EBuildingStore> _buildingStores = [];

    public IReadOnlyList<EBuilding> Buildings => _buildingCache ??= Resolve();

    public EBuilding? FindByFileId(string? id)
    {
        if (_buildingsById is null)
        {
            _buildingsById = [];
            // Inherited buildings come before own ones, so when two share an id, the inherited one
            // stays in the index and the other is only logged.
            foreach (var building in Buildings)
                if (building.Type is { } type && FileIdExt.IsValidId(type.FileId) && !_buildingsById.TryAdd(type.FileId!, building))
                    Log.Error($"Two buildings of {this} are called {type.FileId}.", this);
        }
        return id is null ? null : _buildingsById.GetValueOrDefault(id);
    }

    public EBuilding? FindByName(string name)
    {
        foreach (var building in Buildings)
            if (building.Name == name)
                return building;
        return null;
    }

    /// <summary>Adds a store when it gets power, and removes it when the power goes.</summary>
    public void RegisterStoreBuilding(EBuildingStore store, bool enable) => _buildingStores.AddRemove(store, enable);

    /// <summary>Whether any store with power sells the item.</summary>
    public bool GetItemHasPurchaseVector(StoreItem item)
    {
        foreach (var store in _buildingStores)
            if (store.IsAlive() && (store.Mask & (uint)item.MaskId) != 0)
                return true;
        return false;
    }

    protected override void OnUnload() => _buildingStores.Clear();

    private EBuilding[] Resolve()
    {
        if (Inherit.Length == 0)
            return Own;
        var all = new List<EBuilding>();
        // Each source resolves its own Inherit in turn, so the chain must not lead back to this
        // catalogue.
        foreach (var source in Inherit)
            all.AddRange(source.Buildings);
        all.AddRange(Own);
        return all.ToArray();
    }
}
