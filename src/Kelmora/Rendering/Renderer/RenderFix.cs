using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>A pass that draws nothing, but makes every camera draw its depth first, for materials that read it.</summary>
public sealed class RenderFix : RenderPass
{
    public override RenderStage Stage => RenderStage.BeforeOpaque;
    public override bool NeedsDepth => true;

    public override void Execute(RenderCommands commands) { }
}
