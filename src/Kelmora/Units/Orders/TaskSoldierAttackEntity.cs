using Kelmora.Terrain;

namespace Kelmora.Units;

/// <summary>Fight whatever can be aimed at.</summary>
public sealed class TaskSoldierAttackEntity(GenericTarget target) : TaskSoldierAttack(target.GetWorld()), ITaskLocation
{
    private const float ShootDistance = 8;
    private const float Drop = 2;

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
        if (one.TryGetWorldPosition() is { } position && Vector3.DistanceSquared(position, source.Position) >= distance * distance
            && FindPlace(source, position) is { } place)
            target.SetLocation(place);
        else
            target.ClearLocation();
        target.SetTarget(one);
    }

    /// <summary>The place to fight from: nobody walks round a cliff to what he reaches from its edge. None where he stands there already.</summary>
    private static Vector3? FindPlace(MonoEntity source, Vector3 goal) =>
        source is ESoldier { World.Navigation: { } ground } soldier && source.Position.Y - goal.Y > Drop
        && ground.Raycast(source.Position, goal, NavAgent.Human, out var edge, out _)
        && Vector3.DistanceSquared(edge, goal) < soldier.AttackRange * soldier.AttackRange
            ? Vector3.DistanceSquared(edge, source.Position) < 1 ? null : edge : goal;
}
