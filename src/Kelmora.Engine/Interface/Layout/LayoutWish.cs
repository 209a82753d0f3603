namespace Kelmora.Engine.Interface;

/// <summary>The length that something asks of the layout above it, along one axis.</summary>
/// <param name="Flexible">Its share of what is left over; 0 takes none.</param>
public readonly record struct LayoutWish(float Min, float Preferred, float Flexible = 0)
{
    /// <summary>What the parts of an object ask for together, or none when it is content with the size it has.</summary>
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
