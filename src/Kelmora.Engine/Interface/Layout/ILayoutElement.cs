namespace Kelmora.Engine.Interface;

/// <summary>Knows how much room it needs. Axis 0 is the width, axis 1 the height; widths are settled first.</summary>
public interface ILayoutElement
{
    /// <summary>None leaves the size to others.</summary>
    LayoutWish? GetWish(int axis);
}
