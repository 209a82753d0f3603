using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora.Units;

// Where a soldier halts at the end of a way that the squad goes together.
public sealed partial class ESoldier
{
    /// <summary>The order for which the soldier has chosen a side of the goal.</summary>
    private TimedEvent<TaskMove> _sideFor;

    /// <summary>The way from the goal to his own place; zero when that is the goal itself.</summary>
    private Vector3 _side;

    /// <summary>
    /// The place of the soldier at the goal of an order. He has it from the moment of the order, so that he meets no other soldier there.
    /// </summary>
    internal Vector3 GetPlaceAt(TaskMove order)
    {
        // While the player holds the button at the goal, the order that is done there is given again in each frame.
        if (!ReferenceEquals(_sideFor.Value, order)
            || _sideFor.TimeSinceEvent > Squad?.TimeSinceOrder && Ground.DistanceSqr(Position, order.Location) > MarchGap * MarchGap)
        {
            _sideFor.Set(order);
            _side = ChooseSide(order);
        }
        return _side != default && World?.Navigation is { } ground
            ? ground.Move(order.Location, order.Location + _side, NavAgent.Human) : order.Location;
    }

    /// <summary>
    /// Whether the soldier is where an order sends him. When he has arrived and makes room for another soldier, he does not go back. When
    /// he touches one who stands or lies there, he comes no nearer.
    /// </summary>
    internal bool IsAt(TaskMove order)
    {
        var place = GetPlaceAt(order);
        var isBack = _side != default && _sideFor.TimeSinceEvent > 0 && !ReferenceEquals(Task, order);
        var isBeside = FindInPlace(BodyWidth + Slack) is { _walker.HasPath: false };
        var range = order.StopRange + (isBack || isBeside ? StepAside : 0);
        return Ground.DistanceSqr(Position, place) <= range * range;
    }

    /// <summary>
    /// The place of a soldier who is steered by hand while an earlier one stands near him, as before a wall, or who was let go where a
    /// building stands now. Null for any other.
    /// </summary>
    internal Vector3? FindPlaceByStanding() =>
        IsIdle && FindWayOut() is { } outside ? outside
        : FindInPlace(Apart) is { _walker.HasPath: false } first && first.GetIsControllable() ? FindRoom() ?? Position : null;

    /// <summary>
    /// The goal itself belongs to the first soldier. The others choose a side of it on which neither he nor they have to pass the other.
    /// </summary>
    private Vector3 ChooseSide(TaskMove order)
    {
        var goal = order.Location;
        if (World?.Navigation is not { } ground || Squad?.Leader is not { } first || ReferenceEquals(first, this)
            || !ReferenceEquals(first.Task, order) && first.GetIsControllable()
                && Ground.DistanceSqr(first.Position, goal) > StepAside * StepAside)
            return default;
        List<Vector3> way = [];
        ground.FindPath(first.Position, goal, NavAgent.Human, way);
        var isAhead = ReferenceEquals(first.Task, order) && IsAheadOf(first, way is [_, var next, ..] ? next : goal);
        var last = way.FindLastIndex(corner => Ground.DistanceSqr(corner, goal) > StepAside * StepAside);
        var from = last > 0 ? way[last] : first.Position;
        var side = GetSide(((goal - from) with { Y = 0 }).Unit());
        // On the side on which he comes he meets the first soldier least.
        if (isAhead && Vector3.Dot(Position - goal, side) < 0)
            side = -side;
        var ahead = new Vector3(side.Z, 0, -side.X);
        var (best, room) = (Vector3.Zero, 0f);
        foreach (var one in (ReadOnlySpan<Vector3>)[side, -side, ahead, -ahead])
        {
            var place = ground.Move(goal, goal + one, NavAgent.Human);
            // The later one of the two walks to his place while the other one stands at his.
            var free = isAhead ? Ground.DistanceSqr(place, from, goal) : Ground.DistanceSqr(goal, Position, place);
            if (free > room * 2)
                (best, room) = (one, free);
        }
        return best;
    }

    /// <summary>
    /// Whether the soldier is ahead of another one who goes to that place next, and so arrives before him. One who is level with him is
    /// not: falling back parts them sooner than hurrying.
    /// </summary>
    private bool IsAheadOf(ESoldier other, Vector3 next) =>
        Vector3.Dot((next - other.Position).Unit(), Position - other.Position) > BodyWidth / 2;

    /// <summary>The step aside in the player's view that leads out of the line of fire of a soldier who looks ahead.</summary>
    private Vector3 GetSide(Vector3 ahead)
    {
        var side = (Play?.Camera?.ToGround(Vector2.UnitX) ?? new(ahead.Z, -ahead.X)).Y(0) * StepAside;
        return Vector3.Dot(ahead, side) > 0 ? -side : side;
    }
}
