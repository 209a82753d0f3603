namespace Kelmora.Menus;

/// <summary>The cards of a store.</summary>
[StandIn]
public class UIStorePanel : Component;
