using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// Moves the free camera by gestures: one finger drags the land, two also zoom and turn the view, and more of them turn
/// and tilt it. With Alt or Space held, the mouse does that as well.
/// </summary>
public class UXCameraControls : UXPlayInteraction, IInteraction
{
    private const float LeastFov = 10;
    private const float MostFov = 120;

    // The limits of the view's tilt, in degrees below the horizon. Beyond them, it could end up under the land or
    // upside down.
    private const float LeastTilt = 20;
    private const float MostTilt = 85;

    // The speed of turning around the middle of the view, relative to turning in place. The directions are opposite.
    private const float OrbitRate = -3;

    private Vector3 _startPivot;
    private bool _hasPivot;

    [Flags]
    public enum CameraControls
    {
        None = 0,
        Pan = 1,
        Zoom = 2,
        Rotate = 4,
        Roll = 8,
    }

    /// <summary>The ways in which the present gesture moves the view.</summary>
    public CameraControls ActiveControls { get; private set; }

    private CameraGame? GameCamera => Play?.Camera;

    /// <summary>
    /// Two fingers can always move the view. One finger or the left button can if the player has chosen so in the
    /// settings.
    /// </summary>
    public virtual bool CanInteract(UXGameInteractionDispatcher.Instance? instance) =>
        GameCamera.IsAlive() && PlayDispatcher.IsExploring && (instance?.Performance.DownCount > 1 || Settings.Instance?.GetCameraDrag() == true);

    public virtual bool OnBegin(Performance performance)
    {
        if (GameCamera is not { } camera || !camera.IsAlive())
            return false;
        _hasPivot = false;
        camera.SetDisableMomentum(false);
        return true;
    }

    public virtual void OnUpdate(Performance performance)
    {
        if (performance.DownCount == 0 || GameCamera is not { } game || !game.IsAlive())
        {
            performance.SetInteraction(null, false);
            return;
        }
        if (!_hasPivot)
            _hasPivot = ScreenToInteract(CameraManager.FindMainCamera() ?? game.Camera, performance.PositionCurrent, out _startPivot);
        var fingers = performance.DownCount;
        SetActiveControls((fingers < 3 ? CameraControls.Pan : 0) | (fingers == 2 ? CameraControls.Zoom | CameraControls.Roll : 0)
            | (fingers > 2 ? CameraControls.Rotate : 0));

        var isAlt = CameraKeys.IsHeld;
        var isControl = InputState.IsHeld(Key.LeftControl);
        var pans = (isAlt ? isControl : fingers < 3) || InputState.IsHeld(Key.LeftShift);
        var turns = isAlt ? !isControl : fingers > 2;
        if (pans)
            Pan(game, performance);
        if (!isAlt && fingers == 2 && performance.DistanceCurrent is > 0 and var now && performance.DistancePrevious is > 0 and var before)
            PerformZoom(game.Camera, performance.PositionCurrent, before / now);
        if (fingers == 2 || turns)
            Rotate(game.Camera, performance, pans, turns);
    }

    public virtual void OnCancel(Performance performance) => OnEnd(performance);

    public virtual void OnEnd(Performance performance)
    {
        if (GameCamera.IsAlive())
            GameCamera.SetDisableMomentum(true);
        SetActiveControls(CameraControls.None);
    }

    /// <summary>
    /// Moves the camera towards the point under a pixel, or away from it. With Control held, changes the angle of view
    /// instead.
    /// </summary>
    public void PerformZoom(Camera camera, Vector2 screenPos, float zoom)
    {
        if (zoom == 1 || !ScreenToInteract(camera, screenPos, out var pivot))
            return;
        if (InputState.IsControlHeld)
        {
            camera.FieldOfView = Math.Clamp(camera.FieldOfView * zoom, LeastFov, MostFov);
            return;
        }
        camera.Transform.Position = pivot + (camera.Transform.Position - pivot) * PlayDispatcher.LimitZoom(camera.Transform.Position.Y, pivot.Y, zoom);
    }

    /// <summary>Finds the point of the world under a pixel; returns false for the sky.</summary>
    private bool ScreenToInteract(Camera camera, Vector2 screenPos, out Vector3 point)
    {
        point = default;
        if (World is not { } world || !world.Raycast(UXPlayDispatcher.GetSight(camera, screenPos), out var hit))
            return false;
        point = hit.Position;
        return true;
    }

    private void SetActiveControls(CameraControls controls)
    {
        var changed = controls ^ ActiveControls;
        ActiveControls = controls;
        if ((changed & CameraControls.Pan) != 0 && GameCamera.IsAlive())
            GameCamera.RegisterFollowDisable((controls & CameraControls.Pan) != 0);
    }

    private void Pan(CameraGame game, Performance performance)
    {
        // The picture that the player sees can be offset from the camera that is moved.
        var shown = CameraManager.FindMainCamera() ?? game.Camera;
        var plane = new Plane(Vector3.UnitY, -_startPivot.Y);
        Ray before = UXPlayDispatcher.GetSight(shown, performance.PositionPrevious), now = UXPlayDispatcher.GetSight(shown, performance.PositionCurrent);
        if (!_hasPivot || !before.Hit(plane, out var a) || !now.Hit(plane, out var b))
            return;
        // Without this check, a pointer at rest would move the view by a rounding error.
        var way = before == now ? default : (before.At(a) - now.At(b)).XZ();
        UXPlayDispatcher.Move(game, way);
        game.CancelFollowIfNecessary();
    }

    private void Rotate(Camera camera, Performance performance, bool pans, bool turns)
    {
        var fingers = performance.DownCount;
        var orbits = fingers is (2 or 3) ^ CameraKeys.IsHeld;
        float yaw = 0, pitch = 0;
        if (fingers == 2)
        {
            yaw = performance.AverageRoll * Scalar.ToDegrees * (orbits ? -1 : 1);
        }
        else if (turns)
        {
            var way = performance.PositionCurrent - performance.PositionPrevious;
            var rate = 2 * camera.FieldOfView * (orbits ? OrbitRate : 1);
            yaw = -way.X * rate * camera.Aspect / InputState.ScreenWidth;
            pitch = LimitPitch(camera, way.Y * rate / InputState.ScreenHeight);
        }
        if (yaw == 0 && pitch == 0)
            return;

        var transform = camera.Transform;
        var hasPivot = ScreenToInteract(camera, pans ? performance.PositionDown : InputState.Screen.Center, out var pivot);
        var local = transform.PointToLocal(pivot);
        transform.Rotation = Turn.About(Vector3.UnitY, yaw) * transform.Rotation * Turn.About(Vector3.UnitX, pitch);
        if (orbits && hasPivot)
            transform.Position += pivot - transform.PointToWorld(local);
    }

    /// <summary>Limits a change of the view's tilt, so that the land always stays in view.</summary>
    private static float LimitPitch(Camera camera, float pitch)
    {
        var tilt = MathF.Asin(Math.Clamp(-camera.Transform.Forward.Y, -1, 1)) * Scalar.ToDegrees;
        return Math.Clamp(tilt + pitch, MathF.Min(LeastTilt, tilt), MathF.Max(MostTilt, tilt)) - tilt;
    }
}
