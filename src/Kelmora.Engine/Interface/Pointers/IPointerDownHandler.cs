namespace Kelmora.Engine.Interface;

/// <summary>Told when a finger or mouse button goes down over the object or anything below it.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent pointer);
}
