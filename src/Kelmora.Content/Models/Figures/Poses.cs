namespace Kelmora.Content.Models;

/// <summary>Poses that figures go through or stay in.</summary>
public static class Poses
{
    public static readonly BodyPose Idle = new() { Lean = 2, Legs = (4, -3), Knees = (3, 3), Arms = (4, 4), Elbows = (16, 16), Out = (8, 8) };

    public static readonly BodyPose Aim = new()
    {
        Sinks = 0.04f, Lean = 8, Nod = 4, Legs = (20, -18), Knees = (16, 8), Arms = (58, 34), Elbows = (16, 64), Out = (-50, 4),
    };

    /// <summary>Aims with a nozzle, which is held low.</summary>
    public static readonly BodyPose AimFromHip = Aim with { Arms = (38, 4), Elbows = (36, 92) };

    /// <summary>Aims with a telescope, which is held to the eye.</summary>
    public static readonly BodyPose AimFar = Aim with { Lean = 3, Nod = 10, Arms = (80, 56), Elbows = (6, 42) };

    /// <summary>Aims with a torch, which needs only one hand.</summary>
    public static readonly BodyPose AimWithOneHand = Aim with { Lean = 4, Arms = (6, 86), Elbows = (24, 10), Out = (12, 4) };

    /// <summary>Aims with a heavy weapon, which is carried before the belly.</summary>
    public static readonly BodyPose AimHeavy = Aim with { Lean = -5, Legs = (24, -22), Arms = (24, -6), Elbows = (74, 106), Out = (-34, 10) };

    public static readonly BodyPose StrikeBack = new()
    {
        Lean = -8, Turn = 38, Legs = (16, -14), Knees = (10, 12), Arms = (40, 150), Elbows = (40, 70), Out = (8, 8), Look = -30,
    };

    public static readonly BodyPose Strike = new()
    {
        Sinks = 0.08f, Lean = 26, Turn = -28, Legs = (30, -22), Knees = (30, 10), Arms = (-25, 62), Elbows = (40, 8), Out = (8, 8), Look = 20,
    };

    /// <summary>
    /// Reaches back for a throw. Throwing and picking up use the left hand, because the right one may hold something.
    /// </summary>
    public static readonly BodyPose ThrowBack = StrikeBack with { Turn = -38, Arms = (150, 40), Elbows = (70, 40), Look = 30 };

    public static readonly BodyPose Throw = new()
    {
        Sinks = 0.04f, Lean = 18, Turn = 24, Legs = (-24, 26), Knees = (12, 18), Arms = (112, -20), Elbows = (6, 30), Out = (8, 8), Look = -18,
    };

    public static readonly BodyPose Hurt = new()
    {
        Sinks = 0.05f, Lean = -14, Turn = 16, Nod = -12, Legs = (14, -16), Knees = (12, 24), Arms = (30, -12), Elbows = (50, 40), Out = (30, 34),
    };

    public static readonly BodyPose Carry = new() { Lean = -5, Legs = (6, -4), Knees = (8, 6), Arms = (52, 52), Elbows = (42, 42), Out = (-2, -2) };

    /// <summary>Sits on the floor with stretched legs, because neither a bathtub nor planks have a seat.</summary>
    public static readonly BodyPose Drive =
        new() { Sinks = 0.72f, Lean = -6, Legs = (86, 86), Knees = (8, 8), Arms = (58, 58), Elbows = (30, 30), Out = (8, 8) };

    public static readonly BodyPose Buckle = new()
    {
        Sinks = 0.24f, Lean = -6, Nod = 26, Legs = (40, 34), Knees = (70, 66), Arms = (30, 24), Elbows = (20, 20), Out = (8, 8), Forward = -0.12f,
    };

    public static readonly BodyPose Sit = new()
    {
        Sinks = 0.66f, Lean = -4, Nod = 30, Tilt = 12, Legs = (84, 78), Knees = (6, 12), Arms = (22, 16), Elbows = (34, 40), Out = (12, 12), Forward = -0.25f,
    };

    public static readonly BodyPose AsleepAgain = Sit with { Lean = -12, Nod = 38 };

    public static readonly BodyPose RiseFirst = new()
    {
        Sinks = 0.5f, Lean = 34, Nod = 14, Legs = (78, 58), Knees = (92, 84), Arms = (46, 40), Elbows = (6, 6), Out = (16, 16), Forward = -0.12f,
    };

    public static readonly BodyPose RiseThen = new()
    {
        Sinks = 0.2f, Lean = 26, Nod = 20, Tilt = 12, Legs = (48, 26), Knees = (62, 48), Arms = (34, 20), Elbows = (10, 10), Out = (10, 10),
    };

    public static readonly BodyPose OnAllFours = new()
    {
        Sinks = 0.46f, Lean = 76, Nod = -62, Legs = (-58, -58), Knees = (18, 18), Arms = (132, 132), Elbows = (16, 16), Out = (10, 10), Forward = -0.3f,
    };

    public static readonly BodyPose Flat =
        OnAllFours with { Sinks = 0.68f, Lean = 88, Nod = -20, Tilt = 16, Arms = (160, 120), Legs = (-84, -84), Knees = (6, 6) };

    /// <summary>Holds the hands over the head, and is as small as possible.</summary>
    public static readonly BodyPose Cower = new()
    {
        Sinks = 0.42f, Lean = 42, Nod = 28, Legs = (92, 60), Knees = (118, 112), Arms = (138, 138), Elbows = (92, 92), Out = (-6, -6),
    };

    /// <summary>Kneels on one knee behind something, ready to rise.</summary>
    public static readonly BodyPose Crouch = new()
    {
        Sinks = 0.38f, Lean = 16, Nod = -6, Legs = (84, -4), Knees = (96, 92), Arms = (46, 30), Elbows = (34, 60), Out = (-12, 6),
    };

    /// <summary>Hangs in the air, held up by something else.</summary>
    public static readonly BodyPose Float = new()
    {
        Sinks = -0.1f, Lean = 12, Nod = -14, Legs = (16, -22), Knees = (24, 48), Arms = (30, 46), Elbows = (18, 18), Out = (66, 72), Spread = (10, 12),
    };

    public static readonly BodyPose PickUp = new()
    {
        Sinks = 0.3f, Lean = 58, Nod = -16, Legs = (70, 50), Knees = (92, 74), Arms = (74, 20), Elbows = (6, 30), Out = (2, 10),
    };

    /// <summary>
    /// A pose with a weapon in the right hand, if there is one: held as it is aimed, but lowered, however the body
    /// leans.
    /// </summary>
    public static BodyPose Hold(BodyPose pose, BodyPose? aim, float lowered = 40)
    {
        if (aim is { } held)
        {
            pose.Arms.Right = held.Arms.Right - held.Lean - lowered + pose.Lean;
            pose.Elbows.Right = held.Elbows.Right;
            pose.Out.Right = held.Out.Right;
        }
        return pose;
    }

    /// <summary>The recoil of a shot, from an aiming pose.</summary>
    public static BodyPose Kick(BodyPose aim) => aim with
    {
        Sinks = aim.Sinks + 0.01f,
        Lean = aim.Lean - 7,
        Nod = aim.Nod - 4,
        Arms = (aim.Arms.Left + 8, aim.Arms.Right - 10),
        Elbows = (aim.Elbows.Left, aim.Elbows.Right + 12),
    };
}
