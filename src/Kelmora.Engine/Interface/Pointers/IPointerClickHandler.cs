namespace Kelmora.Engine.Interface;

/// <summary>
/// Told when the object is clicked: pressed and released over it, without a drag of another object in between.
/// </summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerEvent pointer);
}
