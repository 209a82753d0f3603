using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// Hides the world behind a part of the interface, so that nothing is drawn there in vain. The list of all these parts
/// gives the area of the screen in which the world is visible.
/// </summary>
/// <remarks>Its object lies on a layer that the camera of the land shows.</remarks>
[FrameOrder(FrameOrders.CoveredByPages)]
public sealed partial class UIDepthProxy : Graphic, IUIDepthProxy
{
    // From this opacity on, a panel that fades counts as solid.
    private const float Solid = 0.99f;

    // The distance behind the near plane. Any closer, rounding errors could cut parts of the mesh off.
    private const float Distance = 0.1f;

    private static Mesh? _sharedQuad;

    /// <summary>The mesh that covers the part; a square until it is set.</summary>
    public Mesh? QuadMesh;

    public Material? DepthMaterial;

    private Rect _screenRect;

    public UIDepthProxy() => IsHitTarget = false;

    public Rect RequireScreenRect()
    {
        _screenRect = default;
        if (InheritedAlpha >= Solid && Canvas is { } canvas)
        {
            var rect = RectTransform.Rect;
            canvas.LocalPointInRectangleToScreenPoint(RectTransform, rect.Min, out var min);
            canvas.LocalPointInRectangleToScreenPoint(RectTransform, rect.Max, out var max);
            _screenRect = Rect.FromMinMax(min, max);
        }
        return _screenRect;
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        DepthProxies.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        DepthProxies.Remove(this);
    }

    protected override void OnAfterFrame()
    {
        if (DepthMaterial is null || Camera.Main is not { } camera || camera.PixelRect is not { Width: > 0, Height: > 0 } view)
            return;
        var rect = RequireScreenRect().RestrictToWithin(view.Expand(1));
        if (rect.Width <= 0 || rect.Height <= 0)
            return;
        var depth = camera.Near + Distance;
        var (min, max) = (camera.ScreenToWorld(new(rect.Min, depth)), camera.ScreenToWorld(new(rect.Max, depth)));
        var size = Quaternion.Inverse(camera.Transform.Rotation).Rotate(max - min);
        Draw.Mesh(QuadMesh ?? (_sharedQuad ??= MakeQuad()), 0, DepthMaterial, Matrix.Placed((min + max) / 2, camera.Transform.Rotation, new(size.X, size.Y, 1)),
            layer: SceneObject.Layer, shadows: Shadows.None);
    }

    private static Mesh MakeQuad()
    {
        var quad = new Mesh("Quad");
        quad.SetPositions([new(-0.5f, -0.5f, 0), new(0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0)]);
        quad.SetIndices(0, [0, 3, 1, 0, 2, 3]);
        return quad;
    }
}
