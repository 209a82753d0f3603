/*
 * Layouts calls Resize for the width first and then the height, each time before a layout on the
 * same object arranges its children, so that these are placed within the new size.
 */
namespace Kelmora.Engine.Interface;

/// <summary>Gives its object the preferred size of the text, image or layout on it.</summary>
public sealed class FitToContent : Component
{
    [Authored]
    public bool Width { get; set => Change(ref field, value); } = true;

    [Authored]
    public bool Height { get; set => Change(ref field, value); } = true;

    protected override void OnEnable() => Layouts.MarkAbove(Transform);

    internal void Resize(int axis)
    {
        if (axis == 0 ? !Width : !Height)
            return;
        var rect = (RectTransform)Transform;
        // Without a wish on this axis, the object keeps its size.
        if (LayoutWish.Of(rect, axis) is { } wish)
            rect.ResizeInLayout(axis, wish.Preferred);
    }

    private void Change(ref bool field, bool value)
    {
        if (field == value)
            return;
        field = value;
        if (SceneObject is not null)
            Layouts.MarkAbove(Transform);
    }
}
