using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The settings of the game's renderer, and the passes that it draws besides the world.</summary>
public sealed class ForwardRendererDataKv : Asset
{
    /// <summary>The layers whose opaque objects are drawn.</summary>
    public int OpaqueLayerMask = -1;

    /// <summary>The layers whose transparent objects are drawn.</summary>
    public int TransparentLayerMask = -1;

    /// <summary>Effects and other passes, which are active while the renderer exists.</summary>
    public RenderPass[] Features = [];

    public ForwardRendererKv Create() => new(this);
}
