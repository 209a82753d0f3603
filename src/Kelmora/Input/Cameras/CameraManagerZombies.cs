using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Mathematics;

namespace Kelmora.Input;

/// <summary>
/// The game's camera stack. It provides the bounds of the view, tells listeners about it, and leaves out what the
/// interface covers.
/// </summary>
public sealed class CameraManagerZombies : CameraManager
{
    private readonly List<ICameraOnUpdate> _updateListeners = [];
    private Frustum4 _frustum;

    public static new CameraManagerZombies? Instance => CameraManager.Instance.IsAlive() ? (CameraManagerZombies)CameraManager.Instance : null;

    /// <summary>The side planes of the present view.</summary>
    public ref readonly Frustum4 Frustum => ref _frustum;

    public void RegisterOnUpdate(ICameraOnUpdate listener, bool enable) => _updateListeners.AddRemove(listener, enable);

    protected override Rect ComputeVisibleRegion() => UIDepthProxy.GetClippedRectangle(base.ComputeVisibleRegion());

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        Span<Plane> planes = stackalloc Plane[6];
        MainCamera.GetPlanes(planes);
        _frustum.Initialise(planes);
        WatcherList.Tell(_updateListeners, this, static (listener, manager) => listener.CameraUpdated(manager));
    }
}
