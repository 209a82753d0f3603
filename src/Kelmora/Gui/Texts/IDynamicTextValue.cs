namespace Kelmora.Gui;

/// <summary>A value that converts itself to the text on the screen.</summary>
public interface IDynamicTextValue
{
    string GetAsString();

    /// <summary>A hash that has to change whenever the text does.</summary>
    int GetHashCode();
}
