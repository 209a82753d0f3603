namespace Kelmora.Engine.Interface;

/// <summary>A graphic at a point of the screen, and its canvas. Both are null when there is none.</summary>
public readonly record struct InterfaceHit(Graphic? Graphic, Canvas? Canvas)
{
    public SceneObject? Object => Graphic?.SceneObject;
}
