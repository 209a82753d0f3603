using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

// Carries places and sizes between the world's camera and the interface's.
public partial class CameraManager
{
    // Things carried over to another camera come this far in front of it.
    private const float CarryDistance = 10;

    /// <summary>How large one world unit is, as a part of half the view's height.</summary>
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

    public Camera? GetCameraByLayer(int layer)
    {
        var bit = 1 << layer;
        if ((MainCamera.CullingMask & bit) != 0)
            return MainCamera;
        if (UICamera.IsAlive() && (UICamera.CullingMask & bit) != 0)
            return UICamera;
        Log.Error($"Cannot find camera for layer {layer}");
        return null;
    }

    /// <summary>The place that one layer's camera shows where the other's shows the position.</summary>
    public new Vector3 Transform(Vector3 pos, int fromLayer, int toLayer)
    {
        var from = GetCameraByLayer(fromLayer);
        var to = GetCameraByLayer(toLayer);
        if (from is not null && to is not null)
            return ReferenceEquals(from, to) ? pos : to.ScreenToWorld(from.WorldToScreen(pos));
        Log.Error($"Failed to find camera;\nLayer: {fromLayer} {from}. Layer: {toLayer} {to}");
        return pos;
    }

    /// <summary>Carries an object seen by one camera over to another, so that it shows at the same place and size.</summary>
    public static new void Transform(Camera c1, Camera c2, Transform tform) =>
        Transform(c1, c2, tform, c2.Transform.Forward, Vector3.Dot(c2.Transform.Forward, c2.Transform.Position) + CarryDistance);

    /// <summary>The same, onto the plane dir · x = c.</summary>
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

    /// <summary>On the plane z = depth.</summary>
    public Vector3 WorldToUI(Vector3 worldPos, float depth)
    {
        var screen = MainCamera.WorldToScreen(worldPos);
        return UICamera!.ScreenRay(new(screen.X, screen.Y)).ProjectTo(Vector3.UnitZ, depth);
    }
}
