namespace Kelmora.Menus;

/// <summary>A panel for what is selected.</summary>
[StandIn]
public abstract class UICommandPanel : Component;
