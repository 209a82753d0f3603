using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora;

/// <summary>
/// Loads the scenes of areas that come into view. They are checked only when the view has moved far enough.
/// </summary>
public sealed class PolygonSceneLoadManager : Component
{
    private const float LookSoon = -1;
    private const float ShortestMoveSqr = 2;

    private static readonly Vector2 Middle = new(0.5f);

    private readonly List<PolygonSceneLoader> _loaders = [];
    private Vector2 _previousCameraPos;
    private float _previousDstToVolume;
    private int _loadHoldRef;

    public bool IsLoadHeld => _loadHoldRef > 0;

    public void RegisterLoader(PolygonSceneLoader loader, bool enable)
    {
        _loaders.AddRemove(loader, enable);
        if (!enable)
            return;
        Enabled |= GetShouldBeEnabled();
        _previousDstToVolume = LookSoon;
    }

    /// <summary>
    /// Adds or removes a hold. While there is one, no scenes are loaded. The map uses this, because its view moves far.
    /// </summary>
    public void RegisterLoadHold(bool enable)
    {
        _loadHoldRef += enable ? 1 : -1;
        Enabled = GetShouldBeEnabled();
    }

    public bool GetShouldBeEnabled() => _loaders.Count > 0 && !IsLoadHeld;

    protected override void OnFrame()
    {
        if (!GetShouldBeEnabled())
        {
            Enabled = false;
            return;
        }
        // The main camera is enabled only while the world is visible. Otherwise its position doesn't
        // tell what the player sees.
        if (CameraManager.FindMainCamera() is not { Enabled: true } camera)
            return;
        var place = PolygonSceneLoader.GroundAt(camera, Middle, 0);
        if (Vector2.DistanceSquared(place, _previousCameraPos) < MathF.Max(_previousDstToVolume * _previousDstToVolume / 2, ShortestMoveSqr))
            return;
        _previousCameraPos = place;
        var nearest = float.MaxValue;
        for (var i = _loaders.Count - 1; i >= 0; i = Math.Min(i, _loaders.Count) - 1)
            nearest = MathF.Min(nearest, Look(_loaders[i], camera));
        _previousDstToVolume = MathF.Sqrt(nearest);
    }

    /// <summary>
    /// Loads the scene of an area that is in view. For an area that isn't, returns the squared distance to the view.
    /// </summary>
    private static float Look(PolygonSceneLoader loader, Camera camera)
    {
        var distance = loader.GetDistanceSquaredTo(camera);
        if (distance > 0)
            return distance;
        loader.RequireLoaded();
        if (loader.IsLoaded)
            loader.Enabled = false;
        return float.MaxValue;
    }
}
