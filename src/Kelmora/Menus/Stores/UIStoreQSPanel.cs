namespace Kelmora.Menus;

/// <summary>One item of a store at hand, and the others on a long press.</summary>
[StandIn]
public class UIStoreQSPanel : UIStorePanel;
