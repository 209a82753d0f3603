using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>Draws the parts of a canvas in camera mode that lie behind the models in it.</summary>
internal sealed class BackdropPass(InterfacePass front) : RenderPass
{
    public override RenderStage Stage => RenderStage.BeforeOpaque;

    public override bool IsWantedBy(Camera camera)
    {
        for (var i = 0; i < Canvas.All.Count; i++)
            if (Canvas.All[i].ActiveCamera == camera)
                return true;
        return false;
    }

    public override void Execute(RenderCommands commands)
    {
        for (var i = 0; i < Canvas.All.Count; i++)
            if (Canvas.All[i].ActiveCamera == commands.Camera)
                front.Draw(Canvas.All[i], commands, isBackdrop: true);
    }
}
