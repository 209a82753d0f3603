namespace Kelmora.Engine.Interface;

/// <summary>The length that an object asks of the layout above it, on one axis.</summary>
/// <param name="Flexible">Its share of the space that is left over; 0 for none.</param>
public readonly record struct LayoutWish(float Min, float Preferred, float Flexible = 0)
{
    /// <summary>
    /// The combined wish of an object's components; null when none of them has one, so that the object keeps its size.
    /// </summary>
    internal static LayoutWish? Of(RectTransform rect, int axis)
    {
        LayoutWish? result = null;
        foreach (var component in rect.SceneObject.ComponentList)
        {
            if (component is not ILayoutElement element || !component.IsLive || element.GetWish(axis) is not { } wish)
                continue;
            if (component is LayoutElement)
                return wish;
            result = result is { } other
                ? new(MathF.Max(wish.Min, other.Min), MathF.Max(wish.Preferred, other.Preferred), MathF.Max(wish.Flexible, other.Flexible))
                : wish;
        }
        return result;
    }
}
