using Kelmora.Foundation;

namespace Kelmora.Units;

// How the shooter turns and the dummies rise, sway and sink.
public sealed partial class EFiringRange
{
    private const float TurnSpeed = 600;
    private const float LeanRadius = 0.5f;
    private const float Sway = 0.1f;

    /// <summary>Below this height a dummy is out of sight, and takes its lean at once.</summary>
    private const float Hidden = -0.5f;

    /// <summary>Converts a rotation that looks along z into the lean of something upright.</summary>
    private static readonly Quaternion Upright = Turn.About(Vector3.UnitX, 90);

    /// <summary>How far a dummy has risen along its own axis, and how it leans.</summary>
    public record struct DummyState(float Rise, Quaternion Orientation);

    public static DummyState GetState(Transform visuals) =>
        new(Quaternion.Inverse(visuals.LocalRotation).Rotate(visuals.LocalPosition).Y, visuals.LocalRotation);

    public static void SetState(Transform visuals, DummyState state)
    {
        visuals.LocalRotation = state.Orientation;
        visuals.LocalPosition = state.Orientation.Rotate(new(0, state.Rise, 0));
    }

    /// <summary>Moves the state by a share of the way; false once it has arrived.</summary>
    public static bool EaseState(ref DummyState state, Quaternion rotation, float rise, float share)
    {
        state.Orientation = Quaternion.Normalize(state.Orientation + (rotation - state.Orientation) * share);
        state.Rise += (rise - state.Rise) * share;
        return share < 1;
    }

    private void OnUpdate()
    {
        if (Soldier is { } soldier)
            RotateToFace(soldier.Transform, Turn.Look((Aim - soldier.Position) with { Y = 0 }), TurnSpeed * Clock.FrameTime);
        var isMoving = false;
        for (var i = 0; i < Dummies.Count; i++)
            isMoving |= Move(Dummies[i], i);
        if (!isMoving && !Session.IsAlive())
            _updateBinding.Dispose();
    }

    private bool Move(EFiringRangeItem dummy, int index)
    {
        var state = GetState(dummy.Visuals);
        var time = dummy.State.TimeSinceEvent;
        bool isMoving;
        switch (dummy.State.Value)
        {
            case EFiringRangeItem.States.Risen:
                var lean = GetLean(index, time);
                if (state.Rise < Hidden)
                    state.Orientation = lean;
                isMoving = EaseState(ref state, lean, 0, Easing.StatefulBackOut(0.4f, 0.3f).Evaluate(time));
                break;
            case EFiringRangeItem.States.Sunken:
                isMoving = EaseState(ref state, state.Orientation, -dummy.Height, Easing.StatefulBackIn(0.4f, 0.3f).Evaluate(time));
                break;
            default:
                isMoving = EaseState(ref state, Quaternion.Identity, 0, Easing.StatefulBubbleOut(1).Evaluate(time));
                break;
        }
        SetState(dummy.Visuals, state);
        return isMoving;
    }

    /// <summary>Each dummy leans its own way and sways about it. The outer ones lean outward.</summary>
    private Quaternion GetLean(int index, float time)
    {
        var seed = (index * 123456) ^ InstanceId;
        var (sin, cos) = MathF.SinCos(Mathf2.SeededRandomUF(seed) * MathF.Tau);
        var lean = new Vector2(cos, sin) * LeanRadius * MathF.Sqrt(Mathf2.SeededRandomUF(seed + 1));
        lean.X = index switch { 0 => MathF.Abs(lean.X), 2 => -MathF.Abs(lean.X), _ => lean.X };
        lean += (new Vector2(Mathf2.SeededRandomUF(seed + 2), Mathf2.SeededRandomUF(seed + 3)) * 2 - Vector2.One) * Sway * MathF.Sin(time);
        return Upright * Turn.Look(new(lean, 1)) * Quaternion.Inverse(Upright);
    }
}
