using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Shows nothing, but is hit by the pointer over its rectangle.</summary>
public class UIHitSurface : Graphic
{
    protected override void FillMesh(GraphicMesh mesh)
    {
    }
}
