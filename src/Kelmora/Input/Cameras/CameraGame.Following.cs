using Kelmora.Foundation;

namespace Kelmora.Input;

public partial class CameraGame
{
    /// <summary>Whom the camera follows, and how.</summary>
    public struct FollowInstance
    {
        public Transform? Target;
        public Vector3 LocalOffset;
        public Vector3 GlobalOffset;

        /// <summary>Ends when the target leaves the middle of the view.</summary>
        public bool AutoCancel;

        /// <summary>The point followed, eased; zero starts again from the target.</summary>
        public Vector3 PreviousPosition;
    }

    /// <summary>Eases the middle of the view onto a target.</summary>
    public sealed class CameraFollowBehaviour : ICameraBehaviour
    {
        // The target may stay within the middle fifth of the view.
        private const float MiddleAmount = 0.8f;

        private FollowInstance _follow;

        public FollowInstance Follow
        {
            get => _follow;
            set => _follow = value;
        }

        public Transform? Target => _follow.Target;

        public Vector3 GetFollowPosition() => _follow.Target!.PointToWorld(_follow.LocalOffset) + _follow.GlobalOffset;

        public bool GetShouldCancel(CameraGame camera) =>
            _follow.AutoCancel && _follow.Target.IsAlive() && camera.GetInScreenAmount(GetFollowPosition()) < MiddleAmount;

        public void Warp() => _follow.PreviousPosition = default;

        public void OnUpdate(CameraGame camera, float intensity)
        {
            if (!_follow.Target.IsAlive())
                return;
            var goal = GetFollowPosition();
            var ray = camera.Camera.ViewportRay(camera.ActiveArea.Center);
            if (!(intensity > 0))
            {
                _follow.PreviousPosition = ray.ProjectTo(Vector3.UnitY, goal);
                return;
            }
            if (_follow.PreviousPosition == default)
                _follow.PreviousPosition = goal;
            _follow.PreviousPosition = Easing.PowerEase(_follow.PreviousPosition, goal, 2, 2 * Clock.FrameTime);
            var seen = ray.ProjectTo(Vector3.UnitY, _follow.PreviousPosition);
            var next = Easing.PowerEase(seen, _follow.PreviousPosition, 3, Clock.FrameTime * intensity);
            camera.MoveCameraImpulse((next - seen).XZ());
        }
    }
}
