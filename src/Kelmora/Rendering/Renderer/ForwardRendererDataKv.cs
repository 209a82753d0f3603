using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>How the game draws: what takes part in its pictures besides the things in the world.</summary>
public sealed class ForwardRendererDataKv : Asset
{
    /// <summary>Layers whose opaque things are drawn.</summary>
    public int OpaqueLayerMask = -1;

    /// <summary>Layers whose transparent things are drawn.</summary>
    public int TransparentLayerMask = -1;

    /// <summary>Effects and other passes, for as long as the renderer lives.</summary>
    public RenderPass[] Features = [];

    public ForwardRendererKv Create() => new(this);
}
