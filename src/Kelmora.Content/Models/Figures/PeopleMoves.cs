using Kelmora.Engine.Animation;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>
/// How people move. The body walks by "MoveX" and "MoveY", in units a second to the left and forward; the upper body aims,
/// shoots and strikes; a blow shakes all of it. "Shoot" and "Melee" are told in the moment in which they hit.
/// </summary>
public static class PeopleMoves
{
    private const float WalkSpeed = 1.6f, RunSpeed = 3.2f, BreathSeconds = 3;

    /// <param name="habit">A small gesture that fits the person's role, shown now and then by a person who stands
    /// about.</param>
    /// <param name="aim">How a weapon is held, for people who carry one. It stays before them in all movements, but
    /// lowered.</param>
    public static AnimatorController Make(string name, BodyPose? habit = null, BodyPose? aim = null)
    {
        var moves = new AnimatorController(name)
            .Add("MoveX", ParameterKind.Float).Add("MoveY", ParameterKind.Float)
            .Add("Dead", ParameterKind.Bool).Add("Melee", ParameterKind.Bool).Add("Interacting", ParameterKind.Bool)
            .Add("Cower", ParameterKind.Bool).Add("Floating", ParameterKind.Bool).Add("Driving", ParameterKind.Bool)
            .Add("Shoot", ParameterKind.Trigger).Add("Hurt", ParameterKind.Trigger);
        AddBody(moves.AddLayer("Body"), habit, aim);
        AddUpperBody(moves.AddLayer("Upper body", 0), aim ?? Poses.Aim);
        AddBlows(moves.AddLayer("Blows"));
        return moves;
    }

    /// <summary>The name of the object with the letters over a person who has fallen asleep.</summary>
    internal const string Dreams = "Dreams";

    private static void AddBody(MotionLayer body, BodyPose? habit, BodyPose? aim)
    {
        var idle = body.State("Idle").Blend("MoveX", "MoveY",
            (StandAbout(habit, aim), 0, 0),
            (Walking("Walk", Cycles.Walk, Cycles.WalkStride), 0, WalkSpeed),
            (Walking("Run", Cycles.Run, Cycles.RunStride), 0, RunSpeed),
            (Walking("Walk back", Cycles.WalkBack, Cycles.WalkStride * 0.85f), 0, -WalkSpeed),
            // Positive is to the left.
            (Walking("Step left", share => Cycles.SideStep(share, -1), Cycles.SideStride), WalkSpeed, 0),
            (Walking("Step right", share => Cycles.SideStep(share, 1), Cycles.SideStride), -WalkSpeed, 0));

        var dead = body.State("Dead", SitDown("Dead", 1.5f), "Uncontrollable");
        var rise = body.State("Rise", Once("Rise", 0.9f, (0, Poses.AsleepAgain), (0.4f, Poses.RiseFirst), (0.9f, Poses.Idle)), "Uncontrollable");
        body.ChangeFromAny(dead, 0.1f).When("Dead");
        dead.Listeners.Add(new AnimatorBehaviourEnableGO(Dreams));
        body.Change(dead, rise, 0.1f).Unless("Dead");
        body.Change(rise, idle, 0.15f).AtEnd();

        Held("Floating", "Floating", 0.3f, "Air", Sway("Floating", Poses.Float, 2, pose => pose with { Sinks = pose.Sinks - 0.04f, Lean = pose.Lean + 5 }));
        Held("Cower", "Cower", 0.12f, "", Sway("Cower", Poses.Cower, 0.4f, pose => pose with { Lean = pose.Lean + 2, Nod = pose.Nod + 3 }));
        Held("Drive", "Driving", 0.15f, "", Sway("Drive", Poses.Hold(Poses.Drive, aim, lowered: -10), 0.7f, pose => pose with { Sinks = pose.Sinks - 0.02f }));
        Held("Work", "Interacting", 0.15f, "", BodyClips.Make("Work", 0.9f, true, share => Hold(Cycles.Work(share))));

        Shown(Once("Attack", 0.75f, (0, Poses.Idle), (0.25f, Poses.StrikeBack), (0.35f, Poses.Strike), (0.5f, Poses.Strike), (0.75f, Poses.Idle))
            .Tell(0.35f, "Melee"));
        var idling = Hold(Poses.Idle);
        var (back, toss, reach) = (Hold(Poses.ThrowBack), Hold(Poses.Throw), Hold(Poses.PickUp));
        Shown(Once("Throw", 0.75f, (0, idling), (0.25f, back), (0.37f, toss), (0.5f, toss), (0.75f, idling)).Tell(0.33f, "Throw"));
        Shown(Once("Pickup", 0.9f, (0, idling), (0.3f, reach), (0.5f, reach), (0.9f, idling)));
        for (var i = 1; i <= 4; i++)
        {
            var seed = i;
            Shown(BodyClips.Make("Talk" + i, 1.6f, false, share => Hold(Talk(share, seed))));
        }
        body.State("Crouch", Sway("Crouch", Poses.Crouch, BreathSeconds, pose => pose with { Lean = pose.Lean + 2 }));
        body.State("Carry", Sway("Carry", Poses.Carry, BreathSeconds, pose => pose with { Sinks = 0.01f }));

        void Held(string state, string parameter, float seconds, string tag, AnimationClip clip)
        {
            var held = body.State(state, clip, tag);
            body.ChangeFromAny(held, seconds).When(parameter).Unless("Dead");
            body.Change(held, idle, seconds).Unless(parameter);
        }

        void Shown(AnimationClip clip) => body.Change(body.State(clip.Name, clip), idle, 0.12f).AtEnd();

        // The event "Footstep" has the foot that comes down: 0 for the left one, 1 for the right.
        AnimationClip Walking(string name, Func<float, BodyPose> pose, float stride) =>
            BodyClips.Make(name, 1, true, share => Hold(pose(share)), stride).Tell(0.25f, "Footstep", 0).Tell(0.75f, "Footstep", 1);

        BodyPose Hold(BodyPose pose) => Poses.Hold(pose, aim);
    }

    private static void AddUpperBody(MotionLayer upper, BodyPose aim)
    {
        var idle = upper.State("Idle", BodyClips.MakeUpper("Aim", 1, true, _ => aim));
        // The shot leaves at the start of the clip, because a burst begins it again every tenth of a second.
        var shoot = upper.State("Shoot", BodyClips.MakeUpper("Shoot", 0.18f, false,
            BodyClips.Through(0.18f, (0, aim), (0.03f, Poses.Kick(aim)), (0.06f, Poses.Kick(aim)), (0.18f, aim))).Tell(0, "Shoot"));
        var melee = upper.State("Melee", BodyClips.MakeUpper("Melee", 0.8f, true,
            BodyClips.Through(0.8f, (0, aim), (0.25f, Poses.StrikeBack), (0.35f, Poses.Strike), (0.55f, Poses.Strike), (0.8f, aim))).Tell(0.33f, "Melee"));
        upper.ChangeFromAny(shoot, 0.02f).When("Shoot");
        upper.Change(shoot, idle, 0.05f).AtEnd();
        upper.ChangeFromAny(melee, 0.1f).When("Melee");
        upper.Change(melee, idle).Unless("Melee");
    }

    private static void AddBlows(MotionLayer blows)
    {
        var none = blows.State("None");
        var hurt = blows.State("Hurt", BodyClips.MakeUpper("Hurt", 0.4f, false,
            BodyClips.Through(0.4f, (0, Poses.Idle), (0.1f, Poses.Hurt), (0.4f, Poses.Idle))));
        blows.ChangeFromAny(hurt, 0.06f).When("Hurt");
        blows.Change(hurt, none, 0.2f).AtEnd();
    }

    /// <summary>Breathes, looks about, and shows the habit once in four breaths.</summary>
    private static AnimationClip StandAbout(BodyPose? habit, BodyPose? aim)
    {
        const float length = BreathSeconds * 4;
        return BodyClips.Make("Stand", length, true, share =>
        {
            var time = share * length;
            var breath = 0.5f - 0.5f * MathF.Cos(time / BreathSeconds * MathF.Tau);
            var pose = Poses.Idle with { Look = 14 * MathF.Sin(share * MathF.Tau) * MathF.Sin(share * MathF.Tau * 2) };
            pose.Lean -= breath * 1.2f;
            pose.Out = (pose.Out.Left + breath * 1.5f, pose.Out.Right + breath * 1.5f);
            if (habit is { } other)
                pose = BodyPose.Mix(pose, other, Scalar.SmoothStep(0, 1, (time - 6.5f) / 0.5f) * Scalar.SmoothStep(1, 0, (time - 8.8f) / 0.5f));
            return Poses.Hold(pose, aim);
        });
    }

    internal static AnimationClip SitDown(string name, float length) =>
        Once(name, length, (0, Poses.Idle), (0.25f, Poses.Buckle), (0.6f, Poses.Sit), (length, Poses.AsleepAgain));

    internal static AnimationClip Once(string name, float length, params (float Time, BodyPose Pose)[] poses) =>
        BodyClips.Make(name, length, false, BodyClips.Through(length, poses));

    private static AnimationClip Sway(string name, BodyPose pose, float length, Func<BodyPose, BodyPose> other) =>
        BodyClips.Make(name, length, true, share => BodyPose.Mix(pose, other(pose), 0.5f - 0.5f * MathF.Cos(share * MathF.Tau)));

    private static BodyPose Talk(float share, int seed)
    {
        var strength = MathF.Sin(share * MathF.PI);
        var wave = MathF.Sin(share * MathF.Tau * (1.5f + seed * 0.5f));
        var pose = Poses.Idle with { Nod = 7 * wave * strength, Look = (seed % 2 == 0 ? 10 : -10) * strength };
        // This is the left hand, because the right one may hold something.
        pose.Arms.Left += (52 + 12 * wave) * strength;
        pose.Elbows.Left += pose.Arms.Left;
        return pose;
    }
}
