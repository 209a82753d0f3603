using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Makes a list as high as its rows, up to a limit; from there on it is scrolled. While the pointer is over it, it does not shrink: in
/// the place of a row that goes, the hand finds the next one. After the last of them nothing is left to find.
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
