using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building that sells.</summary>
[StandIn]
public partial class EBuildingStore : EBuilding
{
    public Play.StoreTypes Store;

    /// <summary>It sells the items that share a bit with it.</summary>
    public uint Mask = uint.MaxValue;

    public virtual StoreContext? StoreContext => Play?.GetStore(Store);
}
