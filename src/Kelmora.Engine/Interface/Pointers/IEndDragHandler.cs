namespace Kelmora.Engine.Interface;

/// <summary>Told when the pointer that drags the object is released.</summary>
public interface IEndDragHandler
{
    void OnEndDrag(PointerEvent pointer);
}
