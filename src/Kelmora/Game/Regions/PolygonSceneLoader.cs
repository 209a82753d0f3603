using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora;

/// <summary>
/// An area whose contents are in a scene of their own, which is loaded when the area first comes into view.
/// </summary>
public sealed class PolygonSceneLoader : PolygonGradient2D
{
    public SceneReference Scene;

    private SceneLoader.LoadHook _hook;
    private World? _world;

    /// <summary>True when the scene has been requested. It then stays loaded.</summary>
    public bool IsLoaded => _hook.IsValid;

    /// <summary>The squared distance between the area and the visible ground; 0 or less when they overlap.</summary>
    public float GetDistanceSquaredTo(Camera camera)
    {
        var (here, height) = (Transform.Position.XZ(), Transform.Position.Y);
        Span<Vector2> view =
        [
            GroundAt(camera, new(0, 0), height), GroundAt(camera, new(1, 0), height),
            GroundAt(camera, new(1, 1), height), GroundAt(camera, new(0, 1), height),
        ];
        var isInView = true;
        var (nearest, best) = (here, float.MaxValue);
        for (var i = 0; i < view.Length; i++)
        {
            var (from, edge) = (view[i], view[(i + 1) % view.Length] - view[i]);
            isInView &= (here - from).Cross(edge) <= 0;
            var along = edge.LengthSquared() is > 0 and var length ? Scalar.Clamp01(Vector2.Dot(here - from, edge) / length) : 0;
            var point = from + edge * along;
            if (Vector2.DistanceSquared(point, here) is var distance && distance < best)
                (nearest, best) = (point, distance);
        }
        return GetSignedDistanceSquaredTo((isInView ? here : nearest).AppendY(height));
    }

    /// <summary>Loads the scene, which then stays loaded until the game restarts.</summary>
    public void RequireLoaded()
    {
        if (IsLoaded)
            return;
        if (Game.IsDebugMode)
            Log.Message($"[LOAD] Loading scene {Scene}", this);
        if (!Scene.IsValid)
            Log.Error($"Scene {Scene} doesnt exist");
        _hook = new SceneLoader.LoadHook(Scene);
    }

    public void UpdateState(Camera camera)
    {
        if (!IsLoaded && GetDistanceSquaredTo(camera) <= 0)
            RequireLoaded();
    }

    /// <summary>
    /// The place on the ground at a position of the view. For a position above the horizon, it is
    /// where the camera's range ends.
    /// </summary>
    internal static Vector2 GroundAt(Camera camera, Vector2 viewport, float height)
    {
        var ray = camera.ViewportRay(viewport);
        var distance = ray.ProjectDstTo(Vector3.UnitY, height);
        return ray.At(distance >= 0 && distance < camera.Far ? distance : camera.Far).XZ();
    }

    protected override void OnEnable()
    {
        if (!Scene.IsValid)
            return;
        _world = GetAbove<World>();
        _world?.PolySceneLoader?.RegisterLoader(this, true);
    }

    protected override void OnDisable()
    {
        _world?.PolySceneLoader?.RegisterLoader(this, false);
        _world = null;
    }

    protected override void OnFirstFrame()
    {
        if (!Scene.IsValid)
            Log.Error($"[LOAD] Scene load polygon has invalid scene! {SceneObject.Name}");
    }
}
