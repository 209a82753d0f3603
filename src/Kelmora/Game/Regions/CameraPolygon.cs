using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;

namespace Kelmora;

/// <summary>
/// An area in which the camera turns, tilts or moves aside, the more the deeper the squad is in the area.
/// </summary>
public sealed class CameraPolygon : PolygonGradient2D
{
    private const float JumpDepth = 0.9f;
    private const float JumpSeconds = 0.3f;

    /// <summary>Degrees by which the camera turns about the world's up axis.</summary>
    public float Yaw;

    /// <summary>Degrees by which the camera turns about its own right axis.</summary>
    public float Pitch;

    /// <summary>The distance by which the camera moves aside, in world units.</summary>
    public Vector3 Bias;

    public float CurvePower = 2;
    public float ChangeRate = 1;

    /// <summary>The camera that the area changes; null for the camera through which the player looks.</summary>
    public CrossSceneReference<CameraModifierStack>? TargetCamera;

    private CameraAugmentation? _augmentation;
    private ICameraModifierStack? _stack;
    private float? _depth;
    private TimedEvent<float> _offset;

    private float Offset => _offset.Value * Easing.PowerInOut(1, 0, 3, _offset.TimeSinceEvent / JumpSeconds);

    /// <summary>Applies the changes of the area to the camera.</summary>
    public sealed class CameraAugmentation(CameraPolygon modifier) : ICameraModifier
    {
        private const float SameTurn = 0.999999f;
        private const float FarMargin = 1.1f;

        private static readonly Vector2 UpperEdge = new(0.5f, 1);

        public CameraPolygon Modifier { get; } = modifier;

        /// <summary>How strongly the changes apply, from 0 to 1.</summary>
        public float Intensity;

        public void Apply(ref CameraData camera)
        {
            var (old, forward) = (camera.Rotation, camera.Forward);
            if (Modifier.Yaw != 0)
                camera.Rotation = Turn.About(Vector3.UnitY, Intensity * Modifier.Yaw) * camera.Rotation;
            if (Modifier.Pitch != 0)
                camera.Rotation *= Turn.About(Vector3.UnitX, Intensity * Modifier.Pitch);
            if (MathF.Abs(Quaternion.Dot(old, camera.Rotation)) <= SameTurn)
            {
                // The camera moves so that the point at which it looked stays in the middle of the view.
                var now = camera.Forward;
                camera.Position.X += camera.Position.Y * (now.X / now.Y - forward.X / forward.Y);
                camera.Position.Z += camera.Position.Y * (now.Z / now.Y - forward.Z / forward.Y);
            }
            camera.Position += Modifier.Bias * Intensity;
            // A flatter view reaches farther, so the camera has to draw the ground up to the upper edge of the screen.
            var upper = camera.ViewportPointToRay(UpperEdge, 1);
            if (upper.Direction.Y < 0)
                camera.Far = MathF.Max(camera.Far, FarMargin * camera.WorldToLocal(upper.ProjectTo(Vector3.UnitY, 0)).Z);
        }
    }

    protected override void OnFrame()
    {
        if (Game.Instance is not { Play.World.Squad: { } squad })
            return;
        var depth = 1 - GetNearest(squad.GetPosition()).InterpolationY;
        var target = Easing.PowerInOut(0, 1, CurvePower, depth);
        var current = _augmentation?.Intensity ?? 0;
        if (_depth is { } before && MathF.Abs(depth - before) > JumpDepth)
            _offset.Set(before - depth + Offset);
        var next = _depth is null ? target : Easing.PowerEase(current, target + Offset, 2, Clock.FrameTime * ChangeRate);
        _depth = depth;
        if (next != current)
            SetIntensity(next, current);
    }

    protected override void OnDisable()
    {
        if (_augmentation is { Intensity: not 0 and var current })
            SetIntensity(0, current);
        _depth = null;
    }

    private void SetIntensity(float intensity, float current)
    {
        _augmentation ??= new(this);
        _augmentation.Intensity = intensity;
        if (current == 0)
        {
            _stack = TargetCamera?.GetObjectNoLoad() is { } own ? own : CameraManager.Instance.IsAlive() ? CameraManager.Instance : null;
            _stack?.AddModifier(_augmentation);
        }
        if (intensity != 0)
            return;
        _stack?.RemoveModifier(_augmentation);
        _stack = null;
    }
}
