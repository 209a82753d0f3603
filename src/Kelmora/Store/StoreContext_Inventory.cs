namespace Kelmora.Store;

/// <summary>What the hero carries.</summary>
public sealed class StoreContext_Inventory : StoreContext;
