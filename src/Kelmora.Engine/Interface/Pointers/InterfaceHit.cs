namespace Kelmora.Engine.Interface;

/// <summary>A graphic under a point of the screen.</summary>
public readonly record struct InterfaceHit(Graphic? Graphic, Canvas? Canvas)
{
    public SceneObject? Object => Graphic?.SceneObject;
}
