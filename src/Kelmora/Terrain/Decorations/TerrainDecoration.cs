using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>Something small that grows or lies on the ground in great numbers.</summary>
public sealed class TerrainDecoration : Asset
{
    /// <summary>The model that is drawn for each one.</summary>
    public SceneObject? Template;

    public float DensityMin = 2;
    public float DensityMax = 5;
    public float Spread = 1;

    /// <summary>Draws every mesh once more with this material before its own.</summary>
    public Material? DepthPrepassMaterial;

    /// <summary>The lowest quality level at which it is shown.</summary>
    public int QualityThreshold = 3;

    /// <summary>Changes when the decorations would have to be placed anew.</summary>
    public override int GetHashCode() =>
        (Template?.GetHashCode() ?? 0) + DensityMin.GetHashCode() + DensityMax.GetHashCode() + Spread.GetHashCode();
}
