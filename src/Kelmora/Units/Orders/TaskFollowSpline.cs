using Kelmora.Mathematics;

namespace Kelmora.Units;

/// <summary>Walk along a path to its end.</summary>
public class TaskFollowSpline(SplineBase spline) : Task
{
    private const float LookAhead = 2;
    private const float NearEnd = 1;

    public SplineBase Spline { get; } = spline;

    public override float GetTaskScore(MonoEntity? source)
    {
        if (State == States.Cancelled)
            return 0;
        if (source is null)
            return 1;
        return GetWalker(source, NearEnd).IsAtEnd ? -1 : 1;
    }

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target) =>
        target.SetLocation(Spline.TransformPoint(GetWalker(source, LookAhead).GetPosition()));

    private SplineBase.Walker GetWalker(MonoEntity source, float ahead)
    {
        var walker = Spline.GetNearestPosition(Spline.InverseTransformPoint(source.Position));
        walker.MoveForward(ahead);
        return walker;
    }
}
