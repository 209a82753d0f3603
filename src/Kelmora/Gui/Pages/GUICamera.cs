using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Gui;

/// <summary>
/// The interface's own camera, switched on while models stand among its pictures. It sees a unit as a pixel, so a place on
/// the page is the same with it and without, and it brings the light of a studio.
/// </summary>
[FrameOrder(FrameOrders.PageCamera)]
public sealed class GUICamera : Component
{
    /// <summary>The distance from the camera to the page, and as far behind it: models may reach out of the page.</summary>
    public const float PageDistance = 2000;

    public Camera Camera = null!;

    private Vector2 _size;

    protected override void OnEnable()
    {
        Fit();
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.UICamera = Camera;
    }

    protected override void OnFrame()
    {
        Fit();
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.UICamera ??= Camera;
    }

    private void Fit()
    {
        var size = InputState.Screen.Size;
        if (size == _size)
            return;
        _size = size;
        Camera.IsOrthographic = true;
        Camera.OrthographicSize = size.Y / 2;
        Camera.Near = 1;
        Camera.Far = 2 * PageDistance;
        Camera.Transform.Position = new(size / 2, -PageDistance);
    }
}
