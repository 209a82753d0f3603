namespace Kelmora.Menus;

/// <summary>What is in a crate.</summary>
[StandIn]
public class UICommandCratePanel : UICommandPanel;
