namespace Kelmora.Store;

/// <summary>What the hero carries.</summary>
[StandIn]
public sealed class StoreContext_Inventory : StoreContext;
