using Kelmora.Engine.Graphics;
using Kelmora.Input;
using Kelmora.Mathematics;

namespace Kelmora.Bases;

/// <summary>Moves a camera until a piece of ground fits into what the player sees of the screen.</summary>
[StandIn]
public class ViewablePolygon : PolygonGradient2D, ICameraProvider
{
    public Camera? SourceCamera;

    public float Depth => SourceCamera?.Depth ?? 0;
    public virtual CameraData GetCamera() => SourceCamera is null ? default : new CameraData(SourceCamera);
}
