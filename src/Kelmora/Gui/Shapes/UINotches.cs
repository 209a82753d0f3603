using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A row of marks, one for each step that can be bought, from the right end; the bought ones are lit.</summary>
public sealed class UINotches : Graphic
{
    private const float Width = 22;
    private const float Gap = 8;

    [Authored]
    public int Count { get; set => Change(ref field, value); }

    [Authored]
    public int Bought { get; set => Change(ref field, value); }

    /// <summary>Of those not bought yet.</summary>
    [Authored]
    public Color RestColor { get; set => Change(ref field, value); } = Color.Black.WithAlpha(0.45f);

    protected override void FillMesh(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        // Many of them share the width.
        var step = MathF.Min(Width + Gap, rect.Width / MathF.Max(Count, 1));
        var width = step * Width / (Width + Gap);
        for (var i = 0; i < Count; i++)
            mesh.AddQuad(new Rect(rect.XMax - (Count - i) * step + step - width, rect.YMin, width, rect.Height), default, i < Bought ? Color : RestColor);
    }
}
