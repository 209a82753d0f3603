namespace Kelmora.Engine.Interface;

/// <summary>The pointer moved while it drags.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent pointer);
}
