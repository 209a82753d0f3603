namespace Kelmora.Menus;

/// <summary>How a base stands, and its next wave.</summary>
[StandIn]
public class UIBaseSegmentStatus : UIBuildingPanel;
