namespace Kelmora.Gui;

/// <summary>A box that darkens the screen behind it in its own way.</summary>
public interface IDialogBoxData
{
    Color GetDimColour();
    DialogBox.DimModes GetDimMode();
    float GetDimDelay();
}
