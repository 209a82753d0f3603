namespace Kelmora.Units;

/// <summary>The order to stay near something that moves.</summary>
public class TaskFollow(Transform? target) : Task
{
    /// <summary>Within this distance beyond the radius, in metres, the unit stands still and watches the target.</summary>
    private const float Ease = 1;

    private const float ArrivedSqr = 0.1f;

    /// <summary>How near to the target the unit goes, in metres. Other soldiers of a squad stand nearer to its hero.</summary>
    public float AvoidRadius = 2.2f;

    public Transform? Target { get; } = target;

    public override float GetTaskScore(MonoEntity? source) => Target.IsAlive() ? GetTaskStateScore() : -1;

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (!Target.IsAlive())
            return;
        var goal = Target.Position;
        var at = source.Position;
        var isNear = Ground.DistanceSqr(at, goal) <= (AvoidRadius + Ease) * (AvoidRadius + Ease);
        if (isNear && !(target.Location.IsSet && Ground.DistanceSqr(at, target.Location.Value) > ArrivedSqr))
        {
            MonoEntity.RotateToFace(source.Transform, Turn.Look((goal - at) with { Y = 0 }), 180);
            return;
        }
        target.SetLocation(Ground.StepToward(goal, at, AvoidRadius));
    }
}
