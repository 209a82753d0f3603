using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Fills the area between an arc and its chord, stretched over the rectangle.</summary>
public sealed class UIArc : Graphic
{
    [Authored]
    public int Segments { get; set => Change(ref field, value); } = 64;

    /// <summary>Where the arc begins, in degrees clockwise from the top.</summary>
    [Authored]
    public float AngFrom { get; set => Change(ref field, value); }

    [Authored]
    public float AngTo { get; set => Change(ref field, value); } = 360;

    protected override void FillMesh(GraphicMesh mesh)
    {
        var (from, to) = (SpriteShape.PointAt(AngFrom * Scalar.ToRadians), SpriteShape.PointAt(AngTo * Scalar.ToRadians));
        var box = Rect.FromMinMax(
            Passes(270) ? -1 : MathF.Min(from.X, to.X), Passes(180) ? -1 : MathF.Min(from.Y, to.Y),
            Passes(90) ? 1 : MathF.Max(from.X, to.X), Passes(0) ? 1 : MathF.Max(from.Y, to.Y));
        for (var i = 0; i < Segments; i++)
        {
            var along = Segments > 1 ? (float)i / (Segments - 1) : 0;
            var at = SpriteShape.PointAt((AngFrom + along * (AngTo - AngFrom)) * Scalar.ToRadians);
            mesh.AddVertex(RectTransform.Rect.Lerp(box.Unlerp(at)), Color);
            if (i >= 2)
                mesh.AddTriangle(0, i - 1, i);
        }
    }

    private bool Passes(float angle) => Passes(angle, AngFrom, AngTo);

    /// <summary>Whether an arc, which can go round more than once, passes an angle.</summary>
    internal static bool Passes(float angle, float from, float to)
    {
        const float rounding = 1e-3f;
        var (low, high) = (MathF.Min(from, to), MathF.Max(from, to));
        return angle + MathF.Ceiling((low - angle - rounding) / 360) * 360 <= high + rounding;
    }
}
