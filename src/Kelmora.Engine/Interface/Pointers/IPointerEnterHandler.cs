namespace Kelmora.Engine.Interface;

/// <summary>The pointer came over the object or something below it, pressed or not.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent pointer);
}
