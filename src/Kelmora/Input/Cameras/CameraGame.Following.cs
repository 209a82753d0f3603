using Kelmora.Foundation;

namespace Kelmora.Input;

public partial class CameraGame
{
    /// <summary>The target that the camera follows, and how it does so.</summary>
    public struct FollowInstance
    {
        public Transform? Target;
        public Vector3 LocalOffset;
        public Vector3 GlobalOffset;

        /// <summary>True when the camera stops following a target that leaves the middle of the view.</summary>
        public bool AutoCancel;

        /// <summary>The smoothed position of the target; zero to start again from the target itself.</summary>
        public Vector3 PreviousPosition;
    }

    /// <summary>Moves the middle of the view smoothly to a target.</summary>
    public sealed class CameraFollowBehaviour : ICameraBehaviour
    {
        // The share of GetInScreenAmount at which the target leaves the middle fifth of the view.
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
