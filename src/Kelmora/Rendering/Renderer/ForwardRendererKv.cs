/*
 * Copies the layer masks from the data and registers each of its features as a render pass. The
 * handles are kept, so that Dispose can end these registrations before the base is disposed.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The renderer of the engine, with the passes of the game.</summary>
public sealed class ForwardRendererKv : SceneRenderer
{
    private readonly IDisposable[] _features;

    public ForwardRendererKv(ForwardRendererDataKv data)
    {
        OpaqueLayers = data.OpaqueLayerMask;
        TransparentLayers = data.TransparentLayerMask;
        _features = Array.ConvertAll(data.Features, RenderPasses.Add);
    }

    public override void Dispose()
    {
        foreach (var feature in _features)
            feature.Dispose();
        base.Dispose();
    }
}
