namespace Kelmora.Content.Models;

/// <summary>
/// How a body stands, in degrees: limbs swing forward, knees and elbows bend, the chest leans forward, turns right and
/// sways left. Where there are two values, the first is the left one.
/// </summary>
public struct BodyPose
{
    public float Sinks;

    /// <summary>How far the whole body leans to the left.</summary>
    public float Wobble;
    public float Lean, Turn, Sway;
    public float Nod, Tilt, Look;
    public (float Left, float Right) Legs, Knees, Arms, Elbows;

    /// <summary>How far arms and legs are held away from the body.</summary>
    public (float Left, float Right) Out, Spread;

    /// <summary>How far the thing that hangs on the head lags behind, forward and to the left.</summary>
    public (float Forward, float Left) Tail;

    /// <summary>How far the whole body is in front of its place.</summary>
    public float Forward;

    public static BodyPose Mix(in BodyPose a, in BodyPose b, float t)
    {
        return new()
        {
            Sinks = float.Lerp(a.Sinks, b.Sinks, t), Wobble = float.Lerp(a.Wobble, b.Wobble, t), Lean = float.Lerp(a.Lean, b.Lean, t),
            Turn = float.Lerp(a.Turn, b.Turn, t),
            Sway = float.Lerp(a.Sway, b.Sway, t), Nod = float.Lerp(a.Nod, b.Nod, t), Tilt = float.Lerp(a.Tilt, b.Tilt, t),
            Look = float.Lerp(a.Look, b.Look, t), Forward = float.Lerp(a.Forward, b.Forward, t),
            Legs = Mix(a.Legs, b.Legs), Knees = Mix(a.Knees, b.Knees), Arms = Mix(a.Arms, b.Arms), Elbows = Mix(a.Elbows, b.Elbows),
            Out = Mix(a.Out, b.Out), Spread = Mix(a.Spread, b.Spread), Tail = Mix(a.Tail, b.Tail),
        };

        (float, float) Mix((float Left, float Right) from, (float Left, float Right) to) =>
            (float.Lerp(from.Left, to.Left, t), float.Lerp(from.Right, to.Right, t));
    }

    /// <summary>The rotation of a joint: pitch, yaw and roll.</summary>
    public readonly Vector3 TurnOf(Bone bone) => bone switch
    {
        Bone.Hips => new(0, 0, Wobble),
        Bone.Chest => new(Lean, Turn, Sway),
        Bone.Head => new(Nod, Look, Tilt),
        Bone.LeftArm => new(-Arms.Left, 0, -Out.Left),
        Bone.RightArm => new(-Arms.Right, 0, Out.Right),
        Bone.LeftElbow => new(-Elbows.Left, 0, 0),
        Bone.RightElbow => new(-Elbows.Right, 0, 0),
        Bone.LeftLeg => new(-Legs.Left, 0, -Spread.Left),
        Bone.RightLeg => new(-Legs.Right, 0, Spread.Right),
        Bone.LeftKnee => new(Knees.Left, 0, 0),
        Bone.RightKnee => new(Knees.Right, 0, 0),
        Bone.Tail => new(Tail.Forward, 0, Tail.Left),
        _ => default,
    };

    /// <summary>The same pose, so low that the lower foot stands on the ground.</summary>
    /// <param name="lift">How far above the ground the foot is instead.</param>
    public readonly BodyPose Grounded(float lift = 0) =>
        this with { Sinks = Skeleton.HipHeight - MathF.Max(Reach(Legs.Left, Knees.Left, Spread.Left), Reach(Legs.Right, Knees.Right, Spread.Right)) - lift };

    /// <summary>How far below the hips a leg's sole is, at the heel or at the toes.</summary>
    private static float Reach(float leg, float knee, float spread)
    {
        const float thigh = 0.4f, shin = 0.44f, toes = 0.25f, heel = 0.11f;
        var (sin, cos) = MathF.SinCos((leg - knee) * Scalar.ToRadians);
        var sole = shin * cos + MathF.Max(-toes * sin, heel * sin);
        return (thigh * MathF.Cos(leg * Scalar.ToRadians) + sole) * MathF.Cos(spread * Scalar.ToRadians);
    }

    public readonly Vector3 HipPlace => new(0, Skeleton.HipHeight - Sinks, Forward);
}
