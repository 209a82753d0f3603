/*
 * Turns a gait into the clips of one kind of sleeper, by setting its stand and the shared poses at
 * points in time. Make calls MakeClips and ties the clips into a controller, whereas
 * SleeperTemplates takes the clips alone and bakes them. Both go by the names of clips, and Make
 * also by their order.
 */
using Kelmora.Engine.Animation;

namespace Kelmora.Content.Models;

/// <summary>Makes the movements of a kind of sleeper, in clips with the names that the horde calls for.</summary>
public static class SleeperMoves
{
    /// <summary>
    /// Each is both the length of a clip and the time of its last pose. The times before it are
    /// fixed seconds, so EmergeSeconds must stay above 3, and KnockbackSeconds above 1.6.
    /// </summary>
    public const float EmergeSeconds = 4, AttackSeconds = 1, DeathSeconds = 2, KnockbackSeconds = 2, BurrowSeconds = 2;

    /// <summary>Makes the clips, in the order in which one may blend into the next.</summary>
    public static AnimationClip[] MakeClips(Gait gait)
    {
        var stand = gait.Stand;
        var struck = stand with { Lean = stand.Lean - 10, Nod = stand.Nod - 20 };
        var (buckle, sit, asleep) = gait.IsLow ? (Poses.OnAllFours, Poses.Flat, Poses.Flat) : (Poses.Buckle, Poses.Sit, Poses.AsleepAgain);
        // The right arm gets the same angles in sit and asleep, so it keeps still while the body
        // nods off.
        if (gait.HoldsTool)
        {
            buckle.Arms.Right = 70;
            sit.Arms.Right = 60;
            sit.Elbows.Right = 26;
            asleep.Arms.Right = 60;
            asleep.Elbows.Right = 26;
        }
        var (first, then) = gait.IsLow ? (Poses.Flat, Poses.OnAllFours) : (Poses.RiseFirst, Poses.RiseThen);
        var (back, strike, rest) = gait.IsLow
            ? (stand with { Lean = 50, Arms = (140, 150) }, stand with { Lean = 78, Arms = (96, 104), Elbows = (4, 4) }, stand)
            : (stand with { Lean = -4, Arms = (128, 138), Elbows = (30, 30), Nod = 6 }, stand with { Lean = 24, Arms = (72, 78), Elbows = (4, 4), Nod = 26 },
                stand with { Lean = 16, Arms = (70, 76) });
        // Make finds Idle, Walk and Run at 1, 2 and 3. Walk and Run last as long as their stride
        // takes at speeds of 0.6 and 1.6, which are also their places in the blend. Burrow ends in
        // the sunken pose with which Emerge begins.
        return
        [
            PeopleMoves.Once("Emerge", EmergeSeconds, (0, Under(asleep)), (1.2f, asleep), (1.8f, asleep), (2.3f, first), (3, then), (EmergeSeconds, stand)),
            BodyClips.Make("Idle", 4, true, share => Sway(stand, share)),
            BodyClips.Make("Walk", gait.WalkStride / 0.6f, true, gait.Walk, gait.WalkStride),
            BodyClips.Make("Run", gait.RunStride / 1.6f, true, gait.Run, gait.RunStride),
            PeopleMoves.Once("Attack", AttackSeconds, (0, stand), (0.18f, back), (0.3f, strike), (0.5f, rest), (AttackSeconds, stand)),
            PeopleMoves.Once("Death", DeathSeconds, (0, struck), (0.25f, buckle), (0.6f, sit), (1.5f, asleep), (DeathSeconds, asleep)),
            BodyClips.Make("Stunned", 1.6f, true, share => Dizzy(stand, share)),
            PeopleMoves.Once("Knockback", KnockbackSeconds, (0, struck), (0.15f, gait.IsLow ? struck : Poses.Hurt with { Lean = -24 }), (0.45f, sit),
                (0.9f, sit),
                (1.25f, first), (1.6f, then), (KnockbackSeconds, stand)),
            PeopleMoves.Once("Burrow", BurrowSeconds, (0, stand), (0.3f, buckle), (0.7f, sit), (1.1f, asleep), (BurrowSeconds, Under(asleep))),
        ];
    }

    /// <summary>Makes the controller of a sleeper with a skeleton of its own.</summary>
    public static AnimatorController Make(string name, Gait gait)
    {
        var moves = new AnimatorController(name).Add("MoveX", ParameterKind.Float).Add("MoveY", ParameterKind.Float).Add("Dead", ParameterKind.Bool);
        var clips = MakeClips(gait);
        var body = moves.AddLayer("Body");
        var idle = body.State("Idle").Blend("MoveX", "MoveY", (clips[1], 0, 0), (clips[2], 0, 0.6f), (clips[3], 0, 1.6f));
        // Walk and Run are left out by their stride and Idle by its name, because the blend
        // already plays them. Burrow gets no change back to idle.
        foreach (var clip in clips)
            if (clip.Stride == 0 && clip.Name != "Idle")
            {
                var state = body.State(clip.Name, clip, clip.Name is "Death" or "Emerge" or "Burrow" ? "Uncontrollable" : "");
                if (clip.Name == "Death")
                    body.ChangeFromAny(state, 0.3f).When("Dead");
                else if (clip.Name != "Burrow")
                    body.Change(state, idle, 0.3f).AtEnd();
            }
        return moves;
    }

    private static BodyPose Under(BodyPose pose) => pose with { Sinks = pose.Sinks + 2 };

    private static BodyPose Sway(BodyPose pose, float share)
    {
        // One full turn for a share from 0 to 1 makes the loop end where it began.
        var (sin, cos) = MathF.SinCos(share * MathF.Tau);
        return pose with { Sway = 3 * sin, Tilt = pose.Tilt + 4 * cos, Nod = pose.Nod + 3 * sin, Tail = (-10 + 3 * cos, -16 - 5 * cos) };
    }

    private static BodyPose Dizzy(BodyPose pose, float share)
    {
        var (sin, cos) = MathF.SinCos(share * MathF.Tau);
        pose = pose with { Lean = pose.Lean + 8 * cos, Sway = 11 * sin, Tilt = -16 * sin, Tail = (12 * cos, 22 * sin) };
        // A crawling body keeps its limbs as they are. The lean is tested after its swing of 8
        // either way, so a stand that leans between 42 and 58 would jump between both forms within
        // a loop.
        return pose.Lean > 50 ? pose : pose with { Nod = 30, Arms = (16, 16), Elbows = (10, 10), Out = (16 + 8 * sin, 16 - 8 * sin) };
    }
}
