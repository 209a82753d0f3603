using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Hud;

// The camera moves between the squad and the viewed base. The listener for sounds is placed over what the camera sees.
public partial class UIPlay
{
    private const float GlideDuration = 1.5f;
    private const float GlideOutPower = 6;
    private const float GlideInPower = 2;
    private const float EarHeight = 5;
    private const float NoPlace = 1e-10f;

    private static readonly Vector2 Middle = new(0.5f);

    private TimedEvent<BaseCamera> _activeCamera;

    // The view for which the listener was last placed.
    private (Vector3, Quaternion, float) _heard;

    /// <summary>A base, and the camera that shows it.</summary>
    public readonly record struct BaseCamera(BaseSegment? Segment, ICameraProvider? Camera)
    {
        public BaseCamera(BaseSegment? segment) : this(segment, segment?.GetActiveCamera())
        {
        }
    }

    public void SetActiveCamera()
    {
        var wanted = ViewMode == ViewModes.Base ? new BaseCamera(ActiveSegment) : default;
        var old = _activeCamera.Value;
        if (wanted == old || !CameraManager.Instance.IsAlive())
            return;
        if (old.Camera is { } left)
            CameraManager.Instance.PopCamera(left, Glide(GetBaseFocal(old), GetSoldierFocal()));
        _activeCamera.Set(wanted);
        if (wanted.Camera is { } camera)
            CameraManager.Instance.PushCamera(camera, Glide(GetSoldierFocal(), GetBaseFocal(wanted)));
        else if (Play?.Camera is { } free)
            free.CentreOnPoint();
    }

    private static CameraTransition_Focal Glide(CameraTransition_Focal.Focal from, CameraTransition_Focal.Focal to) =>
        new() { Camera1 = from, Camera2 = to, Duration = GlideDuration, OutPower = GlideOutPower, InPower = GlideInPower };

    private CameraTransition_Focal.Focal GetSoldierFocal()
    {
        if (Play is not { Squad: { } squad, Camera.Camera: { } lens })
            return CameraTransition_Focal.Focal.Default;
        var view = new CameraData(lens);
        return GetFocal(view, view.WorldToLocal(squad.GetPosition()));
    }

    private static CameraTransition_Focal.Focal GetBaseFocal(BaseCamera shown)
    {
        if (shown is not { Segment: { } segment, Camera: { } camera })
            return CameraTransition_Focal.Focal.Default;
        var view = camera.GetCamera();
        return GetFocal(view, view.WorldToLocal(MeetGround(view, segment.Position.Y)));
    }

    /// <summary>
    /// The point that stays in sight while the camera moves. For a point behind the camera, the ground in front of it is used.
    /// </summary>
    private static CameraTransition_Focal.Focal GetFocal(in CameraData view, Vector3 point) =>
        new(point.Z < 0 ? view.WorldToLocal(MeetGround(view, 0)) : point, 1);

    private static Vector3 MeetGround(in CameraData view, float height) =>
        view.ViewportPointToRay(Middle, CameraManager.FindMainCamera()?.Aspect ?? 1).ProjectTo(Vector3.UnitY, height);

    private void PlaceListener()
    {
        if (!CameraManager.Instance.IsAlive() || CameraManager.Instance.Listener is not { } ear || CameraManager.FindMainCamera() is not { } main)
            return;
        var focus = ViewMode switch
        {
            ViewModes.Base => _activeSegment.Value?.Position,
            ViewModes.Explore => World?.Squad?.GetPosition(),
            _ => null,
        } ?? default;
        var view = (main.Transform.Position, main.Transform.Rotation, focus.Y);
        if (focus.LengthSquared() < NoPlace || view == _heard)
            return;
        _heard = view;
        ear.Transform.Position = main.ProjectViewportToWorld(Middle, Vector3.UnitY, focus.Y) + Vector3.UnitY * EarHeight;
    }
}
