namespace Kelmora.Menus;

/// <summary>A building that sells.</summary>
[StandIn]
public class UIEntityWithStore : UIBuildingPanel;
