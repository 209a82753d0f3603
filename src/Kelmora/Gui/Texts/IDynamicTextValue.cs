namespace Kelmora.Gui;

/// <summary>A value that knows how it reads on screen.</summary>
public interface IDynamicTextValue
{
    string GetAsString();

    /// <summary>Changes whenever the text would.</summary>
    int GetHashCode();
}
