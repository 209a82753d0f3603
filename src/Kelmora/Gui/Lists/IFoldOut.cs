namespace Kelmora.Gui;

/// <summary>Folds out of its button, and is selected for as long as it is open: whatever else the player presses closes it.</summary>
public interface IFoldOut
{
    /// <summary>The player wants to go back. False when it is not open.</summary>
    bool FoldAway();
}
