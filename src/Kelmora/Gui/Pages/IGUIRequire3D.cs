namespace Kelmora.Gui;

/// <summary>Marks a page that shows models among its pictures.</summary>
public interface IGUIRequire3D;
