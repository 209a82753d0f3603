namespace Kelmora.Engine.Graphics;

/// <summary>Drawing of one's own at a fixed place of the frame: an effect, a picture for later, the interface.</summary>
public abstract class RenderPass
{
    public abstract RenderStage Stage { get; }

    /// <summary>Passes of one stage run in ascending order, equals as they came.</summary>
    public virtual int Order => 0;

    /// <summary>Asks for "_CameraDepthTexture", which costs every camera a pass over its depth.</summary>
    public virtual bool NeedsDepth => false;

    /// <summary>Effects run only for cameras that have them; other stages for all.</summary>
    public virtual bool IsWantedBy(Camera camera) => Stage != RenderStage.Effects || camera.HasEffects;

    public abstract void Execute(RenderCommands commands);
}
