using Kelmora.Store;

namespace Kelmora.Content.Kinds;

/// <summary>An item for the whole game with a model, which is shown when it comes out of a chest.</summary>
internal sealed class ItemWithLook(Transform look) : StoreItem, IStoreItemVisuals
{
    Transform? IStoreItemVisuals.Visuals => look;
}
