namespace Kelmora.Gui;

/// <summary>Marks a page that pauses and silences the world while it is open.</summary>
public interface IGUIRestsWorld;
