namespace Kelmora.Gui;

/// <summary>Marks a page behind which the world stands still, and is not heard.</summary>
public interface IGUIRestsWorld;
