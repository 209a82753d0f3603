using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// The free camera of the play view. The player pans, flicks and zooms it, and it can follow a target.
/// </summary>
[FrameOrder(FrameOrders.PlayCamera)]
public partial class CameraGame : Component
{
    // After the player has moved the view, the camera doesn't follow for this many seconds. It then begins again over
    // one second.
    private const float FollowRest = 3;

    private static readonly Vector2 Middle = new(0.5f);

    public Camera Camera = null!;
    public CameraShake? CameraShake;
    public float ScrollSpeed = 10;

    /// <summary>The part of the view in whose middle a followed target is kept, as fractions of the view.</summary>
    [NotAuthored] public Rect ActiveArea = new(0, 0, 1, 1);

    private TimedEvent<int> _disableCount;
    private ICameraBehaviour? _cameraBehaviour;

    /// <summary>Moves the camera in each frame.</summary>
    public interface ICameraBehaviour
    {
        Transform? Target { get; }
        bool GetShouldCancel(CameraGame camera);
        void OnUpdate(CameraGame camera, float intensity);
        void Warp();

        /// <summary>True when this uses the keys that otherwise move the view.</summary>
        bool UsesKeys => false;
    }

    /// <summary>True while the camera's behaviour uses the keys that otherwise move the view.</summary>
    public bool AreKeysTaken => _cameraBehaviour?.UsesKeys == true;

    public Play? Play { get; private set; }

    /// <summary>Converts a movement to the right and up, as the player sees it, to one over the ground.</summary>
    public Vector2 ToGround(Vector2 seen)
    {
        var right = Transform.Right.XZ().Unit();
        return right * seen.X + new Vector2(-right.Y, right.X) * seen.Y;
    }

    /// <summary>Moves the camera over the ground.</summary>
    public virtual void MoveCameraImpulse(Vector2 movement) => Camera.Transform.Position += new Vector3(movement.X, 0, movement.Y);

    public virtual void WarpToLocation(Vector3 position)
    {
        Transform.Position = position;
        _cameraBehaviour?.Warp();
    }

    /// <summary>Moves to the followed target at once, and goes on following it.</summary>
    public void CentreOnPoint()
    {
        if (_cameraBehaviour is not { } behaviour)
            return;
        behaviour.Warp();
        behaviour.OnUpdate(this, float.MaxValue);
        _disableCount.SetEventTime(TimedEvent.Clock - FollowRest - 1);
    }

    public void CentreOnPoint(Vector3 position) => WarpToLocation(Transform.Position + GetDeltaToCentre(position));

    /// <summary>How far the camera has to move over the ground to have a position in its middle.</summary>
    public Vector3 GetDeltaToCentre(Vector3 position) =>
        (position - Camera.ProjectViewportToWorld(Middle, Vector3.UnitY, position.Y)) with { Y = 0 };

    /// <summary>
    /// Follows a target, or none. If the target stays the same, the view goes on smoothly from where it is.
    /// </summary>
    public void SetFollowTarget(Transform? target, Vector3 localOffset, Vector3 gloalOffset, bool autoCancel)
    {
        if (_cameraBehaviour is not CameraFollowBehaviour behaviour)
            _cameraBehaviour = behaviour = new CameraFollowBehaviour();
        var isSame = ReferenceEquals(behaviour.Follow.Target, target);
        behaviour.Follow = new FollowInstance
        {
            Target = target,
            LocalOffset = localOffset,
            GlobalOffset = gloalOffset,
            AutoCancel = autoCancel && target is not null,
            PreviousPosition = isSame ? behaviour.Follow.PreviousPosition : default,
        };
    }

    public void CancelFollow() => SetFollowTarget(null, default, default, true);

    public Transform? GetFollowTarget() => _cameraBehaviour?.Target;

    public void SetCameraBehaviour(ICameraBehaviour? behaviour) => _cameraBehaviour = behaviour;

    public void RegisterFollowDisable(bool enable) => _disableCount.Set(_disableCount.Value + (enable ? 1 : -1));

    /// <summary>
    /// True while the player moves the view, and for a while after, in which the camera doesn't follow its target.
    /// </summary>
    public bool IsFollowResting => _disableCount.Value > 0 || _disableCount.TimeSinceEvent < FollowRest;

    public void TemporarilyDisableFollow()
    {
        RegisterFollowDisable(true);
        RegisterFollowDisable(false);
    }

    public void CancelFollowIfNecessary()
    {
        if (_cameraBehaviour?.GetShouldCancel(this) == true)
            CancelFollow();
    }

    /// <summary>
    /// How near a position is to the middle of the view: 1 in the middle, 0 at the edges, less outside.
    /// </summary>
    public float GetInScreenAmount(Vector3 position)
    {
        var view = Camera.WorldToViewport(position);
        return view.Z < 0 ? -1 : MathF.Min(1 - MathF.Abs(2 * view.X - 1), 1 - MathF.Abs(2 * view.Y - 1));
    }

    protected override void OnCreate() => Play = GetAbove<Play>();

    protected override void OnFrame()
    {
        if (_cameraBehaviour is { } behaviour)
        {
            var rested = _disableCount.TimeSinceEvent - FollowRest;
            behaviour.OnUpdate(this, _disableCount.Value > 0 ? 0 : Scalar.Clamp01(rested));
        }
        Coast();
    }

    protected override void OnAfterFrame()
    {
        StayOverLand();
        if (CameraShake.IsAlive())
        {
            // The earlier time comes first, because GetShake removes the shakes that have ended by the given time. It
            // is computed from the precise clock, because after some hours the rounded one can no longer tell the
            // frames apart.
            var before = CameraShake.GetShake((float)(Clock.Now - Clock.FrameTime));
            Transform.Position += CameraShake.GetShake(Clock.Time) - before;
        }
        FitClippingPlanes();
    }
}
