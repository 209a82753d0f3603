namespace Kelmora.Content.Models;

/// <summary>How a kind of sleeper walks and hurries, and how it holds its arms when it waits.</summary>
public sealed record Gait(Func<float, BodyPose> Walk, float WalkStride, Func<float, BodyPose> Run, float RunStride, (float Left, float Right) Arms)
{
    public static readonly Gait Sleepwalker =
        new(share => Cycles.Sleepwalk(share), Cycles.SleepwalkStride, share => Cycles.Sleepwalk(share, 1.7f), Cycles.HurriedStride, (62, 72));

    public static readonly Gait Sleeprunner =
        new(share => Cycles.Sleepwalk(share) with { Arms = (-20, -16), Out = (12, 12) }, Cycles.SleepwalkStride, Cycles.Sleeprun, Cycles.RunStride, (-8, -4));

    /// <summary>Walks with low arms, under a load.</summary>
    public static readonly Gait Burdened = new(
        share => Cycles.Sleepwalk(share) with { Arms = (26, 34), Out = (14, 14) }, Cycles.SleepwalkStride,
        share => Cycles.Sleepwalk(share, 1.7f) with { Arms = (34, 42), Out = (16, 16) }, Cycles.HurriedStride, (18, 24));

    public static readonly Gait Lumberer = new(Cycles.Lumber, Cycles.LumberStride, share => Hurry(share, (0, 0)), Cycles.LumberStride * 1.5f, (10, 12));

    /// <summary>Lumbers with the arms half out.</summary>
    public static readonly Gait Husk = new(
        share => Cycles.Lumber(share) with { Arms = (36, 44), Out = (24, 24) }, Cycles.LumberStride,
        share => Hurry(share, (38, 46)), Cycles.LumberStride * 1.5f, (32, 40));

    /// <summary>Lumbers, with something long in the right hand.</summary>
    public static readonly Gait Boss = new(
        share => Cycles.Lumber(share) with { Arms = (12, 64), Elbows = (20, 14) }, Cycles.LumberStride,
        share => Hurry(share, (16, 68)), Cycles.LumberStride * 1.5f, (10, 64))
    { HoldsTool = true };

    public static readonly Gait Crawler = new(Cycles.Crawl, Cycles.CrawlStride, Cycles.Crawl, Cycles.CrawlStride, (132, 132)) { IsLow = true };

    /// <summary>True for a sleeper who never stands up.</summary>
    public bool IsLow { get; init; }

    /// <summary>True for a sleeper with a tool, which has to stay out of the ground while he sits.</summary>
    public bool HoldsTool { get; init; }

    /// <summary>The pose of a sleeper who waits.</summary>
    public BodyPose Stand => IsLow ? Poses.OnAllFours : Walk(0) with
    {
        Arms = Arms,
        Lean = Walk(0).Lean - 3,
        Nod = 24,
        Legs = (4, -3),
        Knees = (3, 3),
        Sinks = 0,
        Sway = 0,
        Turn = 0,
    };

    private static BodyPose Hurry(float share, (float Left, float Right) arms)
    {
        var pose = Cycles.Lumber(share);
        pose.Lean += 8;
        pose.Legs = (pose.Legs.Left * 1.5f, pose.Legs.Right * 1.5f);
        pose.Knees = (pose.Knees.Left * 1.4f, pose.Knees.Right * 1.4f);
        if (arms.Left > 0)
        {
            pose.Arms = arms;
            pose.Out = (26, 26);
        }
        return pose.Grounded();
    }
}
