using Kelmora.Mathematics;

namespace Kelmora.Units;

/// <summary>The order to walk along a path to its end.</summary>
public class TaskFollowSpline(SplineBase spline) : Task
{
    private const float LookAhead = 2;
    private const float NearEnd = 1;

    // A unit walks round an obstacle on the path if the obstacle is no longer than this, in metres.
    private const int LongestObstacle = 12;
    private const float OnGroundSqr = 0.01f;

    public SplineBase Spline { get; } = spline;

    public override float GetTaskScore(MonoEntity? source)
    {
        if (State == States.Cancelled)
            return 0;
        if (source is null)
            return 1;
        // When the rest of the path is blocked, the unit has arrived.
        return FindFree(source, NearEnd).IsAtEnd ? -1 : 1;
    }

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target) =>
        target.SetLocation(Spline.TransformPoint(FindFree(source, LookAhead).GetPosition()));

    private static bool IsBlocked(World? world, Vector3 place) =>
        world?.SampleNavPosition(place, out var ground, LongestObstacle) == true && Ground.DistanceSqr(ground.position, place) > OnGroundSqr;

    private SplineBase.Walker FindFree(MonoEntity source, float ahead)
    {
        var walker = Spline.GetNearestPosition(Spline.InverseTransformPoint(source.Position));
        walker.MoveForward(ahead);
        for (var i = 0; i < LongestObstacle && !walker.IsAtEnd && IsBlocked(source.World, Spline.TransformPoint(walker.GetPosition())); i++)
            walker.MoveForward(1);
        return walker;
    }
}
