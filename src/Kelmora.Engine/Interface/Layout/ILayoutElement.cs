namespace Kelmora.Engine.Interface;

/// <summary>
/// A component that tells layouts how large it needs to be. Axis 0 is the width and axis 1 the height; widths are
/// computed first.
/// </summary>
public interface ILayoutElement
{
    /// <summary>The wanted length on an axis; null when this component has no wish.</summary>
    LayoutWish? GetWish(int axis);
}
