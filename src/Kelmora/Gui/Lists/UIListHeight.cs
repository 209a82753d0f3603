using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Makes a list as high as its rows, up to a limit; from there on it is scrolled.</summary>
public sealed class UIListHeight : Component
{
    public ScrollView? List;
    public LayoutElement? Element;
    public float Limit = 540;

    protected override void OnAfterFrame()
    {
        if (List?.Content is { } content && Element is not null)
            Element.Preferred = new(-1, MathF.Min(content.Size.Y, Limit));
    }
}
