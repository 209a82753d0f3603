using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Scales a model of a known size so that it fills the rectangle above it.</summary>
public sealed class ScaleToRect : Component
{
    private const float Largest = 10_000;

    public Vector2 ReferenceSize = new(100, 100);

    protected override void OnAfterFrame()
    {
        if (Transform.Parent is not RectTransform parent)
            return;
        var scale = parent.Size / ReferenceSize;
        if (scale is { X: > float.Epsilon and < Largest, Y: > float.Epsilon and < Largest })
            Transform.LocalScale = new(scale, 1);
    }
}
