namespace Kelmora.Engine.Interface;

/// <summary>Told when the pointer comes over the object or anything below it, pressed or not.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent pointer);
}
