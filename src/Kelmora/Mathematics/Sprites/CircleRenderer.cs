using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Mathematics;

/// <summary>Builds a ring or disc as the mesh of its object, in the world or on the interface.</summary>
public class CircleRenderer : Component
{
    /// <summary>How texture coordinates are laid over the ring.</summary>
    public enum TexcoordModes
    {
        /// <summary>Around the circle, and from the inner edge out.</summary>
        RadialIn = 0,

        /// <summary>Around the circle, and from the outer edge in.</summary>
        RadialOut = 1,

        /// <summary>Flat across the whole circle.</summary>
        Planar = 2,
    }

    // Each segment has an inner and an outer vertex. These indices make two triangles of them and the next two.
    private static readonly int[] QuadInds = [0, 1, 2, 1, 3, 2];

    public float OuterRadius = 1;

    /// <summary>The radius of the hole; with <see cref="InvertInner"/>, the width of the ring.</summary>
    public float InnerRadius;

    public bool InvertInner;
    public int SegmentCount = 12;
    public TexcoordModes TexcoordMode;

    /// <summary>
    /// True when the shader applies the radius: all vertices lie in the centre, and their normals point outward.
    /// </summary>
    public bool UseShader;

    public void UpdateMesh()
    {
        var outer = OuterRadius + (Transform is RectTransform rectangle ? rectangle.Rect.Width / 2 : 0);
        var inner = Math.Clamp(InvertInner ? outer - InnerRadius : InnerRadius, 0, Math.Max(outer, 0));
        var segments = Math.Max(SegmentCount, 0);
        var positions = new Vector3[segments * 2];
        var normals = new Vector3[segments * 2];
        var texcoords = new Vector2[segments * 2];
        var indices = new int[segments * QuadInds.Length];
        for (var b = 0; b < segments; b++)
        {
            var turn = (float)b / segments;
            var (sin, cos) = MathF.SinCos(MathF.Tau * turn);
            for (var k = 0; k < 2; k++)
            {
                var radius = UseShader ? 0 : k == 0 ? inner : outer;
                positions[2 * b + k] = new Vector3(sin, cos, 0) * radius;
                normals[2 * b + k] = new Vector3(sin, cos, 0);
                texcoords[2 * b + k] = TexcoordMode switch
                {
                    TexcoordModes.Planar => new Vector2(sin, cos) * (radius * 0.5f / outer) + new Vector2(0.5f),
                    TexcoordModes.RadialOut => new Vector2(turn, 1 - k),
                    _ => new Vector2(turn, k),
                };
            }

            for (var q = 0; q < QuadInds.Length; q++)
                indices[QuadInds.Length * b + q] = (2 * b + QuadInds[q]) % positions.Length;
        }

        var mesh = this.RequireMesh("Circle");
        mesh.Clear();
        mesh.SetPositions(positions);
        mesh.SetNormals(normals);
        mesh.SetTexCoords(0, texcoords);
        mesh.SetIndices(0, indices);
        mesh.RecalculateBounds();
    }

    public override int GetHashCode() => unchecked(
        InnerRadius.GetHashCode() * 17 + OuterRadius.GetHashCode() * 51 + InvertInner.GetHashCode() * 3
        + SegmentCount * 2 + UseShader.GetHashCode() + (int)TexcoordMode * 5);
}
