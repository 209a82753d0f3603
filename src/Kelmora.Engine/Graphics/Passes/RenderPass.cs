namespace Kelmora.Engine.Graphics;

/// <summary>Drawing that the game adds at a fixed point of the frame, such as an effect or the interface.</summary>
public abstract class RenderPass
{
    public abstract RenderStage Stage { get; }

    /// <summary>
    /// Passes of the same stage run in ascending order; equal ones run in the order in which they were added.
    /// </summary>
    public virtual int Order => 0;

    /// <summary>
    /// True when the pass reads "_CameraDepthTexture", which makes every camera draw its depth first.
    /// </summary>
    public virtual bool NeedsDepth => false;

    /// <summary>
    /// Whether the pass runs for a camera. Effects run only for cameras that have them, other passes for all.
    /// </summary>
    public virtual bool IsWantedBy(Camera camera) => Stage != RenderStage.Effects || camera.HasEffects;

    public abstract void Execute(RenderCommands commands);
}
