namespace Kelmora.Menus;

/// <summary>A panel without a button to close it. It closes when the selection ends.</summary>
public interface ICmdPanelNoExit;
