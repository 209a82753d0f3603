namespace Kelmora.Engine.Interface;

public enum CanvasMode
{
    /// <summary>Flat on the screen, over the world. One world unit is one pixel.</summary>
    Overlay,

    /// <summary>
    /// At a distance in front of the canvas's camera. Models placed below rectangles of the canvas are seen at those
    /// rectangles.
    /// </summary>
    Camera,
}
