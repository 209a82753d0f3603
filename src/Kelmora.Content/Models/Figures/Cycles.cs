namespace Kelmora.Content.Models;

/// <summary>The poses of figures that walk or run, over one round of two steps.</summary>
public static class Cycles
{
    /// <summary>The distances that the feet cover in one round.</summary>
    public const float WalkStride = 1.7f, RunStride = 2.42f, SideStride = 1.05f, SleepwalkStride = 1, HurriedStride = 1.6f, LumberStride = 0.9f,
        CrawlStride = 0.7f;

    public static BodyPose Walk(float share)
    {
        var (s, c) = Wave(share);
        return new BodyPose
        {
            Lean = 5, Turn = -7 * s, Sway = -3 * c, Look = 5 * s,
            Legs = Steps(share, 30, 30), Knees = (6 + 44 * Up(c), 6 + 44 * Up(-c)),
            Arms = (-28 * s, 28 * s), Elbows = (22 - 10 * s, 22 + 10 * s), Out = (6, 6), Tail = (-6 - 4 * c * s, 3 * c),
        }.Grounded();
    }

    /// <summary>Walks backwards: the poses of <see cref="Walk"/> in reverse order, a little stiffer.</summary>
    public static BodyPose WalkBack(float share)
    {
        var pose = Walk(1 - share);
        pose.Lean = -2;
        pose.Legs = (pose.Legs.Left * 0.85f, pose.Legs.Right * 0.85f);
        return pose.Grounded();
    }

    /// <param name="side">1 to the right, -1 to the left.</param>
    public static BodyPose SideStep(float share, int side)
    {
        var (s, c) = Wave(share);
        return new BodyPose
        {
            Lean = 4, Sway = -2 * c * side, Legs = (4, 4),
            // One foot reaches out while the other pushes, then it is drawn after.
            Spread = (4 - 18 * s * side, 4 - 18 * s * -side), Knees = (14 + 30 * Up(c), 14 + 30 * Up(-c)),
            Arms = (6, 6), Elbows = (24, 24), Out = (12, 12),
        }.Grounded();
    }

    public static BodyPose Run(float share)
    {
        var (s, c) = Wave(share);
        return new BodyPose
        {
            Lean = 17, Turn = -11 * s, Nod = -10, Look = 8 * s,
            Legs = Steps(share, 46, 46, forward: 12), Knees = (18 + 72 * Up(c), 18 + 72 * Up(-c)),
            Arms = (-48 * s, 48 * s), Elbows = (85, 85), Out = (8, 8), Tail = (-22 + 6 * c * c, 5 * c),
            // For a moment between two steps no foot is on the ground.
        }.Grounded(0.09f * s * s);
    }

    /// <param name="haste">1 for a calm walk, 1.7 for a sleeper who hurries after a target.</param>
    public static BodyPose Sleepwalk(float share, float haste = 1)
    {
        var (s, c) = Wave(share);
        var late = MathF.Sin((share - 0.16f) * MathF.Tau);
        return new BodyPose
        {
            Lean = haste > 1 ? 16 : 7, Turn = -5 * s, Sway = -7 * c, Nod = 16, Tilt = 14 + 6 * late,
            Legs = Steps(share, 14 * haste, 20 * haste), Knees = (4 + 22 * haste * Up(c), 4 + 12 * haste * Up(-c)),
            Arms = (74, 86), Elbows = (8, 8), Out = (2, 2), Tail = (-14 + 5 * s, -20 - 10 * late),
        }.Grounded();
    }

    public static BodyPose Sleeprun(float share)
    {
        var (s, c) = Wave(share);
        var pose = Run(share);
        pose.Lean = 24;
        pose.Turn = -11 * s;
        pose.Sway = -6 * c;
        pose.Nod = -4;
        pose.Tilt = 18;
        pose.Look = 0;
        pose.Arms = (-55 + 12 * s, -55 - 12 * s);
        pose.Elbows = (6, 6);
        pose.Out = (22, 22);
        return pose;
    }

    public static BodyPose Lumber(float share)
    {
        var (s, c) = Wave(share);
        return new BodyPose
        {
            Lean = 10, Turn = -8 * s, Sway = -9 * c, Nod = 22, Tilt = 4 * s,
            Legs = Steps(share, 16, 16), Knees = (6 + 16 * Up(c), 6 + 16 * Up(-c)),
            Arms = (12 - 10 * s, 12 + 10 * s), Elbows = (20, 20), Out = (16, 16), Tail = (-8, -8 * c),
        }.Grounded();
    }

    /// <summary>Crawls on hands and knees, with the hands in turn; the whole body wobbles.</summary>
    public static BodyPose Crawl(float share)
    {
        var (s, c) = Wave(share);
        return Poses.OnAllFours with
        {
            Sinks = 0.46f + 0.03f * s * s,
            Wobble = 4 * s,
            Arms = (132 + 22 * s, 132 - 22 * s),
            Elbows = (16 + 26 * Up(c), 16 + 26 * Up(-c)),
            Legs = (-58 - 14 * s, -58 + 14 * s),
            Look = 6 * s,
        };
    }

    public static BodyPose Work(float share)
    {
        var (s, _) = Wave(share);
        return new BodyPose
        {
            Sinks = 0.1f, Lean = 24 + 6 * s, Nod = 10, Legs = (22, 12), Knees = (30, 26),
            Arms = (70 + 38 * s, 55), Elbows = (45 - 20 * s, 30), Out = (8, 8),
        };
    }

    /// <summary>
    /// Swings of both legs, in degrees to either side. While a foot stands, the ground passes under it evenly; then it is
    /// drawn after in a curve.
    /// </summary>
    private static (float Left, float Right) Steps(float share, float left, float right, float forward = 0)
    {
        return (forward + Swing(share, left), forward + Swing(share + 0.5f, right));

        static float Swing(float share, float most)
        {
            var t = (share + 0.25f) % 1;
            float way;
            if (t >= 0.5f)
                way = 3 - 4 * t;
            else
            {
                var u = t * 2;
                way = u * u * (6 - 4 * u) - 1 - 2 * u * (1 - u) * (1 - 2 * u);
            }
            return MathF.Asin(Math.Clamp(way * MathF.Sin(most * Scalar.ToRadians), -1, 1)) * Scalar.ToDegrees;
        }
    }

    private static (float Sin, float Cos) Wave(float share) => MathF.SinCos(share * MathF.Tau);

    private static float Up(float value) => MathF.Max(value, 0);
}
