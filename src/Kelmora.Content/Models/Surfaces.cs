using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The two materials that almost everything wears: painted, and shining by itself.</summary>
public static class Surfaces
{
    private static readonly Material Matte = new("Lit");
    private static readonly Material Glowing = Glow();

    /// <summary>For the parts of a mesh that a <see cref="ModelMaker"/> built.</summary>
    public static ReadOnlySpan<Material?> Of(Mesh mesh) => mesh.SubMeshCount > 1 ? new Material?[] { Matte, Glowing } : new Material?[] { Matte };

    private static Material Glow()
    {
        var material = new Material("Lit");
        material.SetFloat("_Glow", 1);
        return material;
    }
}
