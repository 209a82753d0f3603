using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// The manager above all others of an interface. The back key closes what is on top, and ends the program when there is
/// nothing left to close.
/// </summary>
[FrameOrder(FrameOrders.BackRequests)]
public class GUIRoot : GUIManager
{
    private int _require3D;
    private Canvas? _canvas;

    /// <summary>True while a page lies over the land and takes its input, even before it becomes visible.</summary>
    public bool IsLandCovered => FindCover() is not null;

    /// <summary>True while a page shows models. Those of a second page would overlap with them.</summary>
    public bool IsShowing3D => _require3D > 0;

    /// <summary>Counts the pages that show models. While there are any, the interface is drawn by a camera.</summary>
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
