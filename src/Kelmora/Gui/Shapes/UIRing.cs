using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A ring, or a part of one that begins at the top, for clocks, progress and cool-downs.</summary>
public sealed class UIRing : SpriteShape
{
    /// <summary>
    /// The radius of the hole. With <see cref="RingRadiusOuter"/> set, only the ratio of the two matters.
    /// </summary>
    [Authored]
    public float RingRadiusInner { get; set => Change(ref field, value); } = 10;

    /// <summary>The thickness of the ring.</summary>
    [Authored]
    public float RingRadiusOuter { get; set => Change(ref field, value); }

    [Authored]
    public int Segments { get; set => Change(ref field, value); } = 64;

    /// <summary>The share of the circle that is drawn, 0 to 1.</summary>
    [Authored]
    public float ArcN { get; set => Change(ref field, value); } = 1;

    [Authored]
    public UVModes UVMode { get; set => Change(ref field, value); }

    /// <summary>How a sprite lies on the ring.</summary>
    public enum UVModes
    {
        /// <summary>Bent around the ring, with its lower edge inside.</summary>
        InOut = 0,

        OutIn = 1,

        /// <summary>Laid flat over the whole circle.</summary>
        XY = 2,
    }

    public static void AddCircle(GraphicMesh mesh, int segCount, Rect rect, Color32 color, float innerRadius, UVModes uvMode, Rect uvrect) =>
        AddCircle(mesh, segCount, rect, color, innerRadius, 1, uvMode, uvrect);

    /// <param name="innerRadius">The inner radius as a fraction of the outer one.</param>
    public static void AddCircle(
        GraphicMesh mesh, int segCount, Rect rect, Color32 color, float innerRadius, float arcN, UVModes uvMode, Rect uvrect)
    {
        if (segCount < 1)
            return;
        var first = mesh.VertexCount;
        for (var i = 0; i < segCount; i++)
        {
            var direction = PointAt(i * MathF.Tau / segCount * arcN) * 0.5f;
            var (outer, inner) = (new Vector2(0.5f) + direction, new Vector2(0.5f) + direction * innerRadius);
            var along = (float)i / segCount;
            var (outerTex, innerTex) = uvMode switch
            {
                UVModes.InOut => (new Vector2(along, 1), new Vector2(along, 0)),
                UVModes.OutIn => (new(along, 0), new(along, 1)),
                _ => (outer, inner),
            };
            // The larger radius comes first, so that the triangles still face the viewer.
            if (innerRadius > 1)
            {
                (outer, inner) = (inner, outer);
                (outerTex, innerTex) = (innerTex, outerTex);
            }
            mesh.AddVertex(rect.Lerp(outer), color, uvrect.Lerp(outerTex));
            mesh.AddVertex(rect.Lerp(inner), color, uvrect.Lerp(innerTex));
        }
        for (var i = 0; i < (arcN >= 1 ? segCount : segCount - 1); i++)
        {
            var (here, next) = (first + i * 2, first + (i + 1) % segCount * 2);
            mesh.AddTriangle(here, next, next + 1);
            mesh.AddTriangle(here, next + 1, here + 1);
        }
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        var radius = (rect.Width + rect.Height) / 4;
        var inner = RingRadiusOuter == 0 ? RingRadiusInner / radius
            : RingRadiusInner != 0 ? RingRadiusInner / (RingRadiusOuter + RingRadiusInner)
            : (radius - RingRadiusOuter) / radius;
        if (float.IsFinite(inner))
            AddCircle(mesh, Segments, rect, Color, inner, ArcN, UVMode, FindTexRect(new Rect(0, 0, 1, 1)));
    }
}
