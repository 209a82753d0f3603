namespace Kelmora.Menus;

/// <summary>What a building is, and what can be done with it.</summary>
[StandIn]
public class UIBuildingPanel : UICommandPanel;
