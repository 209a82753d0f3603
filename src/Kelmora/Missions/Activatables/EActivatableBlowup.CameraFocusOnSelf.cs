using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Missions;

public partial class EActivatableBlowup
{
    /// <summary>Swings the view to a place and back, within three seconds.</summary>
    public sealed class CameraFocusOnSelf(Transform target, float cameraPivotAngle) : ICameraModifier
    {
        private const float Length = 3;

        private static readonly Vector2 Middle = new(0.5f);

        public Transform Target { get; } = target;
        public float CameraPivotAngle { get; } = cameraPivotAngle;
        public float BeginTime { get; } = Clock.UnscaledTime;
        public float EndTime { get; } = Clock.UnscaledTime + Length;

        public float Duration => EndTime - BeginTime;

        public void Apply(ref CameraData camera)
        {
            if (Hud.UIPlay.Instance is { IsAwayFromSquad: true })
                return;
            var now = Clock.UnscaledTime;
            var ease = Easing.PowerInOut(0, 1, 2, Scalar.Clamp01(now - BeginTime) * Scalar.Clamp01(EndTime - now));
            var place = Target.Position;
            var before = MeetGround(camera, place);
            camera.Rotation = Turn.About(Vector3.UnitY, ease * CameraPivotAngle) * camera.Rotation;
            // What was looked at stays in the middle while the view turns, and gives way to the place.
            camera.Position += ease * (place - before) + (before - MeetGround(camera, place));
        }

        private static Vector3 MeetGround(in CameraData camera, Vector3 place) => camera.ViewportPointToRay(Middle, 1).ProjectTo(Vector3.UnitY, place);
    }
}
