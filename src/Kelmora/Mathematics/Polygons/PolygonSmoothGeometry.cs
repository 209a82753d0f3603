/*
 * Holds a polygon, optional clip polygons and the colours, border width and UV settings to draw
 * them with; NotifyChanged has an empty body, so being told of an edited polygon has no effect
 * here.
 */
namespace Kelmora.Mathematics;

/// <summary>Settings for drawing a polygon. Nothing is drawn from them yet.</summary>
public class PolygonSmoothGeometry : Component, Polygon2DBase.IWatcher
{
    public enum UVModes
    {
        None = 0,
        World = 1,
        Local = 2,
        Normalized = 3,
    }

    public Polygon2DBase? Polygon;
    public Polygon2DBase[]? ClipPolygons;
    public Color Fill = Color.White;
    public float Inflate;
    public Color BorderInner = Color.White;
    public Color BorderOuter = Color.White;
    public float BorderWidth;
    public UVModes UVMode;
    public float UVScale = 1;

    public void NotifyChanged(Polygon2DBase polygon)
    {
    }
}
