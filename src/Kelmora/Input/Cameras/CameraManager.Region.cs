using Kelmora.Engine.Devices;

namespace Kelmora.Input;

public partial class CameraManager
{
    private bool _isRegional;

    // The layers that the main camera shows again when the screen is no longer covered; null while it isn't covered.
    private int? _hiddenLayers;

    /// <summary>
    /// Makes the main camera draw only a region of the screen, where everything stays in its place.
    /// </summary>
    private void ShowWithin(Rect region)
    {
        var screen = InputState.Screen;
        var isHidden = region.Width < 1 || region.Height < 1;
        if (isHidden || UICamera is { IsLive: true })
            region = screen;
        else
            region = Rect.FromMinMax(MathF.Round(region.XMin), MathF.Round(region.YMin), MathF.Round(region.XMax), MathF.Round(region.YMax));

        if (region != screen)
        {
            MainCamera.PixelRect = screen;
            MainCamera.ResetProjection();
            var projection = MainCamera.Projection;
            MainCamera.PixelRect = region;
            var offset = (region.Center - screen.Center) / (region.Size * 0.5f);
            MainCamera.Projection = projection
                .With(0, 0, projection[0, 0] * screen.Width / region.Width)
                .With(0, 2, projection[0, 2] + offset.X)
                .With(1, 1, projection[1, 1] * screen.Height / region.Height)
                .With(1, 2, projection[1, 2] + offset.Y);
        }
        else if (MainCamera.PixelRect != screen || _isRegional)
        {
            MainCamera.ResetPixelRect();
            MainCamera.ResetProjection();
        }
        _isRegional = region != screen;

        if (isHidden)
        {
            _hiddenLayers = MainCamera.CullingMask;
            MainCamera.CullingMask = 0;
        }
    }
}
