namespace Kelmora.Engine.Interface;

/// <summary>Pressed and lifted over the object, without a drag of another in between.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerEvent pointer);
}
