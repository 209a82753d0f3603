using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Makes a list as high as its rows, up to a limit from which on it scrolls. While the pointer is over the list, it
/// only shrinks when it becomes empty, so that the player doesn't press something else when a row disappears.
/// </summary>
public sealed class UIListHeight : Component
{
    public ScrollView? List;
    public LayoutElement? Element;
    public float Limit = 540;

    private float _highest;

    protected override void OnEnable() => _highest = 0;

    protected override void OnAfterFrame()
    {
        if (List?.Content is not { } content || Element is null)
            return;
        var height = MathF.Min(content.Size.Y, Limit);
        _highest = height > 0 && PointerSystem.Current?.IsOver(SceneObject) == true ? MathF.Max(_highest, height) : height;
        Element.Preferred = new(-1, _highest);
    }
}
