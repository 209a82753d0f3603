namespace Kelmora.Engine.Interface;

/// <summary>A finger or button went down over the object or something below it.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent pointer);
}
