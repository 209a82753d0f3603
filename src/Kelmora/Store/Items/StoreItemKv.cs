namespace Kelmora.Store;

/// <summary>An item that has a look of its own: abilities, equipment, upgrades of the hero.</summary>
public class StoreItemKv : StoreItem, IStoreItemVisuals
{
    /// <summary>A template.</summary>
    public Transform? VisualsTemplate;

    Transform? IStoreItemVisuals.Visuals => VisualsTemplate;
}
