namespace Kelmora.Engine.Interface;

/// <summary>The press became a drag.</summary>
public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEvent pointer);
}
