using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// Moves the free camera by gestures: a finger pulls the land along, two also zoom and twist, more of them turn the view;
/// with Alt or Space held, so does the mouse.
/// </summary>
public class UXCameraControls : UXPlayInteraction, IInteraction
{
    private const float LeastFov = 10;
    private const float MostFov = 120;

    // Degrees below the horizon. Beyond them the view would end under the land, or upside down.
    private const float LeastTilt = 20;
    private const float MostTilt = 85;

    // Turning round the middle of the view is this much quicker than turning in place, and goes the other way.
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

    /// <summary>What the gesture does to the view now.</summary>
    public CameraControls ActiveControls { get; private set; }

    private CameraGame? GameCamera => Play?.Camera;

    /// <summary>Two fingers always; one, or the left button, where the player has set it so.</summary>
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

    /// <summary>Nearer to the point under a pixel, or farther; with Control held the view narrows instead.</summary>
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

    /// <summary>The point of the world under a pixel; false in the sky.</summary>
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
        // What is seen may lean against the view that is moved.
        var shown = CameraManager.FindMainCamera() ?? game.Camera;
        var plane = new Plane(Vector3.UnitY, -_startPivot.Y);
        Ray before = UXPlayDispatcher.GetSight(shown, performance.PositionPrevious), now = UXPlayDispatcher.GetSight(shown, performance.PositionCurrent);
        if (!_hasPivot || !before.Hit(plane, out var a) || !now.Hit(plane, out var b))
            return;
        // A pointer at rest moves nothing: the subtraction alone would leave a rounding error.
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

    /// <summary>Limits a tilt of the view, so that the land always stays in it.</summary>
    private static float LimitPitch(Camera camera, float pitch)
    {
        var tilt = MathF.Asin(Math.Clamp(-camera.Transform.Forward.Y, -1, 1)) * Scalar.ToDegrees;
        return Math.Clamp(tilt + pitch, MathF.Min(LeastTilt, tilt), MathF.Max(MostTilt, tilt)) - tilt;
    }
}
