namespace Kelmora.Menus;

/// <summary>A panel without an X: it closes with what is selected.</summary>
public interface ICmdPanelNoExit;
