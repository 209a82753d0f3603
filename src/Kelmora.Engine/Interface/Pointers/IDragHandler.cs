namespace Kelmora.Engine.Interface;

/// <summary>Told when the pointer has moved while dragging the object.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent pointer);
}
