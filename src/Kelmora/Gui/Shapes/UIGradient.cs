/*
 * Builds a grid of coloured vertices, with a row for each height that needs its own colour and
 * BottomSegments columns. FillMesh lets FindRows refill the shared list of times, lets FindBend
 * measure the arc, and places the vertices row by row from both. Two triangles then fill each cell
 * between neighbouring rows.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Colours its rectangle from the lower edge to the upper one, in rows that can be curved.</summary>
public sealed class UIGradient : Graphic
{
    /// <summary>
    /// Keys that follow a row by no more than this share it instead of getting their own.
    /// </summary>
    private const float SameTime = 0.001f;

    private readonly List<float> _times = [];

    public UIGradient() => IsMasked = false;

    [Authored]
    public ColorGradient? Gradient { get; set => Change(ref field, value); }

    /// <summary>Where the arc begins whose shape the rows follow, in degrees.</summary>
    [Authored]
    public float BottomAngFrom { get; set => Change(ref field, value); }

    [Authored]
    public float BottomAngTo { get; set => Change(ref field, value); }

    [Authored]
    public int BottomSegments { get; set => Change(ref field, value); } = 2;

    /// <summary>How far the arc raises the rows; 0 keeps them straight.</summary>
    [Authored]
    public float BottomArcHeight { get; set => Change(ref field, value); }

    protected override void FillMesh(GraphicMesh mesh)
    {
        if (Gradient is null)
            return;
        FindRows(Gradient);
        var rect = RectTransform.Rect;
        var (low, high) = FindBend();
        Color32 tint = Color;
        foreach (var time in _times)
        {
            Color32 color = (Color)(Color32)Gradient.Evaluate(time) * tint;
            for (var i = 0; i < BottomSegments; i++)
            {
                var along = BottomSegments > 1 ? (float)i / (BottomSegments - 1) : 0;
                // The cosine is scaled to 0 to 1 over the arc. From -90 to 90 degrees with 3
                // columns, it is 0, 1 and 0, so only the middle rises by the full height. Equal
                // limits mean no bend and would divide by zero.
                var bend = low < high ? (Cos(BottomAngFrom + along * (BottomAngTo - BottomAngFrom)) - low) / (high - low) : 0;
                mesh.AddVertex(new Vector2(rect.LerpX(along), rect.LerpY(time) + BottomArcHeight * bend), color);
            }
        }
        for (var row = 0; row + 1 < _times.Count; row++)
            for (var column = 0; column + 1 < BottomSegments; column++)
            {
                // Vertices lie row after row: with 3 columns, the cell in row 1, column 0 has
                // vertex 3 at its lower left and 6 above that.
                var below = row * BottomSegments + column;
                var above = below + BottomSegments;
                mesh.AddTriangle(below, above + 1, above);
                mesh.AddTriangle(below, below + 1, above + 1);
            }
    }

    /// <summary>Finds the heights at which colours are needed: at the bottom, at each key and at the top.</summary>
    private void FindRows(ColorGradient gradient)
    {
        _times.Clear();
        _times.Add(0);
        var (colors, alphas) = (gradient.ColorKeys, gradient.AlphaKeys);
        int color = 0, alpha = 0;
        while (color < colors.Length || alpha < alphas.Length)
        {
            // Walks both key lists at once and takes the earlier key; a finished list counts as 1.
            // Colour keys at 0, 0.5 and 1 with alpha keys at 0 and 1 add 0, 0.5 and 1.
            var next = MathF.Min(color < colors.Length ? colors[color].Time : 1, alpha < alphas.Length ? alphas[alpha].Time : 1);
            _times.Add(next);
            while (color < colors.Length && colors[color].Time <= next + SameTime)
                color++;
            while (alpha < alphas.Length && alphas[alpha].Time <= next + SameTime)
                alpha++;
        }
        if (_times[^1] < 1)
            _times.Add(1);
    }

    private (float Low, float High) FindBend()
    {
        if (BottomArcHeight <= 0)
            return default;
        var (from, to) = (Cos(BottomAngFrom), Cos(BottomAngTo));
        // The cosine is lowest at 180 degrees and highest at 0. If the arc misses one of these,
        // that limit lies at one of its ends.
        return (UIArc.Passes(180, BottomAngFrom, BottomAngTo) ? -1 : MathF.Min(from, to),
            UIArc.Passes(0, BottomAngFrom, BottomAngTo) ? 1 : MathF.Max(from, to));
    }

    private static float Cos(float degrees) => MathF.Cos(degrees * Scalar.ToRadians);
}
