using Kelmora.Mathematics;

namespace Kelmora.Units;

/// <summary>Walk along a path to its end.</summary>
public class TaskFollowSpline(SplineBase spline) : Task
{
    private const float LookAhead = 2;
    private const float NearEnd = 1;

    // What stands on the path is walked round, if it is no longer than this.
    private const int LongestObstacle = 12;
    private const float OnGroundSqr = 0.01f;

    public SplineBase Spline { get; } = spline;

    public override float GetTaskScore(MonoEntity? source)
    {
        if (State == States.Cancelled)
            return 0;
        if (source is null)
            return 1;
        return GetWalker(source, NearEnd).IsAtEnd ? -1 : 1;
    }

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        var walker = GetWalker(source, LookAhead);
        var place = Spline.TransformPoint(walker.GetPosition());
        for (var i = 0; i < LongestObstacle && !walker.IsAtEnd && IsBlocked(source.World, place); i++)
        {
            walker.MoveForward(1);
            place = Spline.TransformPoint(walker.GetPosition());
        }
        target.SetLocation(place);
    }

    private static bool IsBlocked(World? world, Vector3 place) =>
        world?.SampleNavPosition(place, out var ground, LongestObstacle) == true && Ground.DistanceSqr(ground.position, place) > OnGroundSqr;

    private SplineBase.Walker GetWalker(MonoEntity source, float ahead)
    {
        var walker = Spline.GetNearestPosition(Spline.InverseTransformPoint(source.Position));
        walker.MoveForward(ahead);
        return walker;
    }
}
