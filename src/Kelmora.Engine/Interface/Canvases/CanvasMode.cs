namespace Kelmora.Engine.Interface;

public enum CanvasMode
{
    /// <summary>Flat on the screen, over everything; a unit of the world is a pixel.</summary>
    Overlay,

    /// <summary>Before the canvas's camera, so that models hung under rectangles stand where those are, behind the interface.</summary>
    Camera,
}
