using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// The manager above all others of an interface. It turns the back key into back requests and ends the program when
/// nobody has anything to close.
/// </summary>
[FrameOrder(FrameOrders.BackRequests)]
public class GUIRoot : GUIManager
{
    private int _require3D;
    private Canvas? _canvas;

    /// <summary>A page lies over the land and takes the player's hands off it, also while it is only announced.</summary>
    public bool IsLandCovered => FindCover() is not null;

    /// <summary>Somebody shows models among the pictures: those of two pages would stand in each other.</summary>
    public bool IsShowing3D => _require3D > 0;

    /// <summary>Counts those who show models among the pictures; while there are any, the interface has a camera.</summary>
    public void RegisterRequire3D(bool enable)
    {
        _canvas ??= GetAbove<Canvas>();
        if (enable && _require3D == 0)
            Set3D(true);
        _require3D += enable ? 1 : -1;
        if (!enable && _require3D <= 0)
            Set3D(false);
        _require3D = Math.Max(_require3D, 0);
    }

    protected override void OnFrame()
    {
        if ((InputState.WentDown(Key.Escape) || InputState.WentDown("Cancel")) && !SendBack())
            Application.Quit();
        if (InputState.WentDown(Key.Space) || InputState.WentDown(Key.Enter))
            FindCover()?.GoOn();
    }

    private GUISubManager? FindCover()
    {
        for (var i = SubManagers.Count - 1; i >= 0; i--)
            if (SubManagers[i] is { CoversHands: true, HasOpenPage: true } cover)
                return cover;
        return null;
    }

    private void Set3D(bool enable)
    {
        if (!_canvas.IsAlive())
            return;
        _canvas.Mode = enable ? CanvasMode.Camera : CanvasMode.Overlay;
        if (_canvas.Camera.IsAlive())
            _canvas.Camera.Enabled = enable;
    }
}
