using Kelmora.Rendering;

namespace Kelmora.Terrain;

/// <summary>One surface of the ground: how its picture lies and shines, and what grows on it.</summary>
public sealed class HTerrainLayer : Asset
{
    private string? _name;

    public TerrainType.Flags Flags = TerrainType.Flags.Ground;
    public TextureBundle? Texture;

    /// <summary>How often the picture repeats in a metre.</summary>
    public float Scale = 0.2f;

    /// <summary>The rotation of the picture, in degrees.</summary>
    public float Rotation;

    /// <summary>How wide the surface blends into its neighbours.</summary>
    public float Fringe = 0.5f;

    public float UniformMetal;
    public float UniformSmoothness;

    /// <summary>How fast the picture moves along, for flowing water.</summary>
    public float UvYScroll;

    public AlignmentModes Alignment = AlignmentModes.Clustered;
    public TerrainDecoration?[] Decorations = [];

    /// <summary>The name that the layer had when it was first asked for.</summary>
    public override string Name
    {
        get => _name ??= base.Name;
        set => base.Name = value;
    }

    /// <summary>The layer of a name, or null when there is none.</summary>
    public static HTerrainLayer? RequireLayer(string name) => Assets.Find<HTerrainLayer>(name);

    /// <summary>Changes when the layer would look different.</summary>
    public override int GetHashCode()
    {
        var hash = Scale.GetHashCode() + Rotation.GetHashCode() + Fringe.GetHashCode()
            + UniformMetal.GetHashCode() + UniformSmoothness.GetHashCode() + UvYScroll.GetHashCode()
            + (int)Alignment + (int)Flags;
        foreach (var decoration in Decorations)
            hash += decoration?.GetHashCode() ?? 1;

        return hash;
    }

    /// <summary>How the picture is turned from cell to cell.</summary>
    public enum AlignmentModes
    {
        NoRotation,

        /// <summary>Patches of cells share a rotation.</summary>
        Clustered,

        /// <summary>Along the slope, where there is one.</summary>
        WithNormal,

        /// <summary>Patches of cells share one of four rotations.</summary>
        Random90,
        Random,
    }
}
