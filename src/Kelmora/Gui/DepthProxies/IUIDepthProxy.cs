namespace Kelmora.Gui;

/// <summary>A part of the interface that hides the world behind it.</summary>
public interface IUIDepthProxy
{
    /// <summary>The rectangle that is covered, in pixels of the screen; empty while the world shows through.</summary>
    Rect RequireScreenRect();
}
