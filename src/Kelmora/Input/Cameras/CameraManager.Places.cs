using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

// Converts positions and sizes between the cameras of the world and of the interface.
public partial class CameraManager
{
    // Objects that are moved to another camera are put this far in front of it.
    private const float CarryDistance = 10;

    /// <summary>The size of one world unit, as a fraction of half the view's height.</summary>
    public static float GetCameraScale(CameraFocal camera) => GetCameraScale(camera.Camera, camera.Focus) / camera.Scale;

    /// <inheritdoc cref="GetCameraScale(CameraFocal)"/>
    public static float GetCameraScale(CameraData camera, Vector3 focus) => GetCameraScale(camera, focus.Z);

    /// <inheritdoc cref="GetCameraScale(CameraFocal)"/>
    public static float GetCameraScale(CameraData camera, float depth) => 1 / (camera.IsOrtho ? camera.OrthoSize : camera.TanHalfFOV * depth);

    /// <inheritdoc cref="GetCameraScale(CameraFocal)"/>
    public static float _GetCameraScale(Camera camera, Vector3 pos) =>
        _GetCameraScale(camera, Vector3.Dot(camera.Transform.Forward, pos - camera.Transform.Position));

    /// <inheritdoc cref="GetCameraScale(CameraFocal)"/>
    public static float _GetCameraScale(Camera camera, float depth) =>
        1 / (camera.IsOrthographic ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * Scalar.ToRadians / 2) * depth);

    /// <summary>The camera that shows a layer, also while a cover hides it.</summary>
    public Camera? GetCameraByLayer(int layer)
    {
        var bit = 1 << layer;
        if (((_hiddenLayers ?? MainCamera.CullingMask) & bit) != 0)
            return MainCamera;
        if (UICamera.IsAlive() && (UICamera.CullingMask & bit) != 0)
            return UICamera;
        Log.Error($"Cannot find camera for layer {layer}");
        return null;
    }

    /// <summary>
    /// Converts a position between layers, so that their cameras show it at the same place on the screen.
    /// </summary>
    public new Vector3 Transform(Vector3 pos, int fromLayer, int toLayer)
    {
        var from = GetCameraByLayer(fromLayer);
        var to = GetCameraByLayer(toLayer);
        if (from is not null && to is not null)
            return ReferenceEquals(from, to) ? pos : to.ScreenToWorld(from.WorldToScreen(pos));
        Log.Error($"Failed to find camera;\nLayer: {fromLayer} {from}. Layer: {toLayer} {to}");
        return pos;
    }

    /// <summary>
    /// Moves an object from one camera's view to another's, where it is seen at the same place and size.
    /// </summary>
    public static new void Transform(Camera c1, Camera c2, Transform tform) =>
        Transform(c1, c2, tform, c2.Transform.Forward, Vector3.Dot(c2.Transform.Forward, c2.Transform.Position) + CarryDistance);

    /// <summary>Does the same, and puts the object on the plane dir · x = c.</summary>
    public static new void Transform(Camera c1, Camera c2, Transform tform, Vector3 dir, float c)
    {
        var old = tform.Position;
        var screen = c1.WorldToScreen(old);
        var place = c2.ScreenRay(new(screen.X, screen.Y)).ProjectTo(dir, c);
        tform.LocalScale /= _GetCameraScale(c2, old) / _GetCameraScale(c1, place);
        tform.Position = place;
        tform.Rotation = c2.Transform.Rotation * Quaternion.Inverse(c1.Transform.Rotation) * tform.Rotation;
    }

    public Ray UIToWorldRay(Vector2 uiPos)
    {
        var screen = UICamera!.WorldToScreen(new(uiPos, 0));
        return MainCamera.ScreenRay(new(screen.X, screen.Y));
    }

    public Vector3 WorldToUI(Vector3 worldPos) => UICamera!.ScreenToWorld(MainCamera.WorldToScreen(worldPos));

    /// <summary>Converts a position to the interface, on the plane z = depth.</summary>
    public Vector3 WorldToUI(Vector3 worldPos, float depth)
    {
        var screen = MainCamera.WorldToScreen(worldPos);
        return UICamera!.ScreenRay(new(screen.X, screen.Y)).ProjectTo(Vector3.UnitZ, depth);
    }
}
