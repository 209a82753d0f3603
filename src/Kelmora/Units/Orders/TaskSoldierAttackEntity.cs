using Kelmora.Terrain;

namespace Kelmora.Units;

/// <summary>The order to fight anything that can be aimed at.</summary>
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

    /// <summary>
    /// The place to fight from. When a soldier of the squad can hit the goal from the edge of a cliff, they do not walk round the cliff.
    /// Null for a soldier who can hit it from where he stands.
    /// </summary>
    private static Vector3? FindPlace(MonoEntity source, Vector3 goal)
    {
        if (source is not ESoldier { World.Navigation: { } ground, Squad: { Leader: { } leader } squad } soldier || leader.Position.Y - goal.Y <= Drop
            || !ground.Raycast(leader.Position, goal, NavAgent.Human, out var edge, out _))
            return goal;
        foreach (var other in squad.Soldiers)
            if (!other.IsDead && Reaches(other, edge, goal))
                return Reaches(soldier, soldier.Position, goal) ? null : edge;
        return goal;
    }

    private static bool Reaches(ESoldier soldier, Vector3 from, Vector3 goal) =>
        Vector3.DistanceSquared(from + Vector3.UnitY * soldier.AimHeight, goal) < soldier.AttackRange * soldier.AttackRange;
}
