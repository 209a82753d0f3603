namespace Kelmora.Engine.Interface;

/// <summary>The press that the object got has ended, wherever the pointer is.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent pointer);
}
