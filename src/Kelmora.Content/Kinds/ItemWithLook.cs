using Kelmora.Store;

namespace Kelmora.Content.Kinds;

/// <summary>Something for the whole game that is seen in a chest, as what the hero owns is.</summary>
internal sealed class ItemWithLook(Transform look) : StoreItem, IStoreItemVisuals
{
    Transform? IStoreItemVisuals.Visuals => look;
}
