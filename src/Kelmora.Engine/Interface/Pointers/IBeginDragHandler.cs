namespace Kelmora.Engine.Interface;

/// <summary>Told when a press on the object has become a drag.</summary>
public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEvent pointer);
}
