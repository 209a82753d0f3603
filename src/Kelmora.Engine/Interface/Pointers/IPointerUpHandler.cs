namespace Kelmora.Engine.Interface;

/// <summary>Told when a press on the object has ended, wherever the pointer is by then.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent pointer);
}
