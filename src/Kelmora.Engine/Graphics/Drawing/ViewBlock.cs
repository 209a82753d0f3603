using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>The values of a view that every shader can read. The order is that of the block in View.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewBlock
{
    public Matrix ViewProjection;
    public Matrix WorldToCamera;
    public Matrix Projection;
    public Matrix WorldToShadow;
    public Vector4 CameraPosition;
    public Vector4 CameraRight;
    public Vector4 CameraUp;
    public Vector4 CameraForward;
    public Vector4 ViewRect;
    public Vector4 Time;
    public Vector4 SunDirection;
    public Vector4 SunColor;
    public Vector4 AmbientSky;
    public Vector4 AmbientEquator;
    public Vector4 AmbientGround;
    public Vector4 SkyTop;
    public Vector4 SkyHorizon;
    public Vector4 Haze;
    public Vector4 ShadowRange;
}
