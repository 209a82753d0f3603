using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Gui;

/// <summary>
/// The camera of the interface, which is switched on while a page shows models. One unit is one pixel, so everything on
/// the page has the same place with and without it. It has its own light.
/// </summary>
[FrameOrder(FrameOrders.PageCamera)]
public sealed class GUICamera : Component
{
    /// <summary>
    /// The distance from the camera to the page. It sees as far again behind the page, because models have depth.
    /// </summary>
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
