using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// The free camera of the play view: the player pans, flicks and zooms it, and it follows whom it is told to.
/// </summary>
[FrameOrder(FrameOrders.PlayCamera)]
public partial class CameraGame : Component
{
    // After the player moved the view the follow rests, and then comes back over a second.
    private const float FollowRest = 3;

    private static readonly Vector2 Middle = new(0.5f);

    public Camera Camera = null!;
    public CameraShake? CameraShake;
    public float ScrollSpeed = 10;

    /// <summary>The part of the view whose middle the follow aims at, in parts of the view.</summary>
    [NotAuthored] public Rect ActiveArea = new(0, 0, 1, 1);

    private TimedEvent<int> _disableCount;
    private ICameraBehaviour? _cameraBehaviour;

    /// <summary>Steers the camera each frame.</summary>
    public interface ICameraBehaviour
    {
        Transform? Target { get; }
        bool GetShouldCancel(CameraGame camera);
        void OnUpdate(CameraGame camera, float intensity);
        void Warp();

        /// <summary>The keys that move the view are taken.</summary>
        bool UsesKeys => false;
    }

    /// <summary>Somebody steers by the keys that else move the view.</summary>
    public bool AreKeysTaken => _cameraBehaviour?.UsesKeys == true;

    public Play? Play { get; private set; }

    /// <summary>To the right and up as the player sees it, as a way over the ground.</summary>
    public Vector2 ToGround(Vector2 seen)
    {
        var right = Transform.Right.XZ().Unit();
        return right * seen.X + new Vector2(-right.Y, right.X) * seen.Y;
    }

    /// <summary>Moves over the ground.</summary>
    public virtual void MoveCameraImpulse(Vector2 movement) => Camera.Transform.Position += new Vector3(movement.X, 0, movement.Y);

    public virtual void WarpToLocation(Vector3 position)
    {
        Transform.Position = position;
        _cameraBehaviour?.Warp();
    }

    /// <summary>Goes to what it follows at once, and on with it.</summary>
    public void CentreOnPoint()
    {
        if (_cameraBehaviour is not { } behaviour)
            return;
        behaviour.Warp();
        behaviour.OnUpdate(this, float.MaxValue);
        _disableCount.SetEventTime(TimedEvent.Clock - FollowRest - 1);
    }

    public void CentreOnPoint(Vector3 position) => WarpToLocation(Transform.Position + GetDeltaToCentre(position));

    /// <summary>How far to move over the ground for the position to come to the middle.</summary>
    public Vector3 GetDeltaToCentre(Vector3 position) =>
        (position - Camera.ProjectViewportToWorld(Middle, Vector3.UnitY, position.Y)) with { Y = 0 };

    /// <summary>With the same target as before, the view goes on from where it is.</summary>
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

    /// <summary>The player has moved the view just now.</summary>
    public bool IsFollowResting => _disableCount.TimeSinceEvent < FollowRest;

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

    /// <summary>1 in the middle of the view, 0 at its edges, less outside.</summary>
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
            // The earlier time first: asking for a time forgets the shakes that have ended by then.
            // From the master clock, because after hours the rounded one no longer finds back to the last frame's time.
            var before = CameraShake.GetShake((float)(Clock.Now - Clock.FrameTime));
            Transform.Position += CameraShake.GetShake(Clock.Time) - before;
        }
        FitClippingPlanes();
    }
}
