namespace Kelmora.Gui;

/// <summary>
/// A panel that folds out of its button. It is selected while it is open, so that any press elsewhere closes it.
/// </summary>
public interface IFoldOut
{
    /// <summary>Closes the panel when the player wants to go back; returns false when it isn't open.</summary>
    bool FoldAway();
}
