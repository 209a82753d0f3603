namespace Kelmora.Menus;

/// <summary>A building that does not stand yet.</summary>
[StandIn]
public class UIBuildingConstruction : UIBuildingPanel;
