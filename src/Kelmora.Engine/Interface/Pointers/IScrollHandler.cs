namespace Kelmora.Engine.Interface;

/// <summary>Told when the mouse wheel is turned over the object.</summary>
public interface IScrollHandler
{
    void OnScroll(PointerEvent pointer);
}
