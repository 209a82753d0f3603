namespace Kelmora.Units;

/// <summary>Fight whatever can be aimed at.</summary>
public sealed class TaskSoldierAttackEntity(GenericTarget target) : TaskSoldierAttack(target.GetWorld()), ITaskLocation
{
    private const float ShootDistance = 8;

    public GenericTarget Target { get; } = target;

    public Vector3 Location => Target.GetWorldPosition();
    public bool EnableCameraOffset => true;

    public override float GetTaskScore(MonoEntity? source) => Target.IsValid && Target.IsAlive ? GetTaskStateScore() : -1;

    public override bool GetIsEclipsed(Task newer) =>
        base.GetIsEclipsed(newer) || newer is TaskSoldierAttackEntity other && other.Target == Target;

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        var one = Target.GetSingular(0);
        var distance = source is ESoldier soldier ? MathF.Min(ShootDistance, soldier.AttackRange) : ShootDistance;
        if (one.TryGetWorldPosition() is { } position && Vector3.DistanceSquared(position, source.Position) >= distance * distance)
            target.SetLocation(position);
        else
            target.ClearLocation();
        target.SetTarget(one);
    }
}
