namespace Kelmora.Store;

/// <summary>An item with a 3D model, such as an ability, equipment or an upgrade of the hero.</summary>
public class StoreItemKv : StoreItem, IStoreItemVisuals
{
    /// <summary>The template of the item's 3D model.</summary>
    public Transform? VisualsTemplate;

    Transform? IStoreItemVisuals.Visuals => VisualsTemplate;
}
