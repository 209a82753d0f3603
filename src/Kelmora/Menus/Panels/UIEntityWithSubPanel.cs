namespace Kelmora.Menus;

/// <summary>A building with a page of its own.</summary>
[StandIn]
public class UIEntityWithSubPanel : UIBuildingPanel;
