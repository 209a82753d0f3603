using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The two materials of almost all models: a painted one and a glowing one.</summary>
public static class Surfaces
{
    internal const int FigureQueue = 2020;

    private static readonly Material Matte = new("Lit");
    private static readonly Material Glowing = Glow();
    private static readonly Material?[] Worn = [new(Matte) { Queue = FigureQueue }, new(Glowing) { Queue = FigureQueue }];

    /// <summary>The materials for the painted and for the glowing faces of a model.</summary>
    public static Material[] Lit { get; } = [Matte, Glowing];

    /// <summary>The same materials for a building without power: they are duller, and nothing glows.</summary>
    public static Material[] Dark { get; } = [Tinted(new Color(0.72f, 0.74f, 0.78f)), Tinted(new Color(0.42f, 0.45f, 0.52f))];

    /// <summary>
    /// The materials for figures and their clothes. They are drawn after the scenery, and over the shades of figures
    /// behind things.
    /// </summary>
    public static ReadOnlySpan<Material?> OfFigure(Mesh mesh) => mesh.SubMeshCount > 1 ? Worn : Worn.AsSpan(0, 1);

    /// <summary>The materials for the parts of a mesh that a <see cref="ModelMaker"/> built.</summary>
    public static ReadOnlySpan<Material?> Of(Mesh mesh) => mesh.SubMeshCount > 1 ? new Material?[] { Matte, Glowing } : new Material?[] { Matte };

    private static Material Tinted(Color color)
    {
        var material = new Material("Lit");
        material.SetColor("_Color", color);
        return material;
    }

    private static Material Glow()
    {
        var material = new Material("Lit");
        material.SetFloat("_Glow", 1);
        return material;
    }
}
