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
        if (!ReferenceEquals(_sideFor.Value, order) || _sideFor.TimeSinceEvent > Squad?.TimeSinceOrder)
        {
            _sideFor.Set(order);
            _side = ChooseSide(order);
        }
        return _side != default && World?.Navigation is { } ground
            ? ground.Move(order.Location, order.Location + _side, NavAgent.Human) : order.Location;
    }

    /// <summary>
    /// Whether the soldier is where an order sends him. When he has arrived and makes room for another soldier, he does not go back.
    /// </summary>
    internal bool IsAt(TaskMove order)
    {
        var place = GetPlaceAt(order);
        var isBack = _side != default && _sideFor.TimeSinceEvent > 0 && !ReferenceEquals(Task, order);
        var range = isBack ? MathF.Max(StepAside, order.StopRange) : order.StopRange;
        return Ground.DistanceSqr(Position, place) <= range * range;
    }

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
        List<Vector3> way = [], other = [];
        var lead = FindWay(ground, first.Position, goal, other) - FindWay(ground, Position, goal, way);
        var isLater = lead < -BodyWidth;
        var arrival = ((goal - other[^1]) with { Y = 0 }).Unit();
        var aside = new Vector3(arrival.Z, 0, -arrival.X);
        if (Vector3.Dot(Position - goal, aside) < 0)
            aside = -aside;
        // Half ahead or half behind, he is neither hidden by the first soldier nor before his gun.
        var side = isLater ? GetSide(arrival) : (aside + arrival * MathF.CopySign(1, lead)).Unit() * StepAside;
        var ahead = new Vector3(side.Z, 0, -side.X);
        var (best, room) = (Vector3.Zero, 0f);
        foreach (var one in (ReadOnlySpan<Vector3>)[side, ahead, -ahead, -side])
        {
            var place = ground.Move(goal, goal + one, NavAgent.Human);
            // The later one of the two walks to his place while the other one stands at his.
            var free = isLater ? Ground.DistanceSqr(goal, way[^1], place) : Ground.DistanceSqr(place, other[^1], goal);
            if (free > room * 2)
                (best, room) = (one, free);
        }
        return best;
    }

    /// <summary>Finds the corners of a way, without those that lie beside the goal, and returns its length.</summary>
    private static float FindWay(NavSurface ground, Vector3 from, Vector3 goal, List<Vector3> corners)
    {
        if (!ground.FindPath(from, goal, NavAgent.Human, corners))
            corners.Add(from);
        var length = Vector3.Distance(corners[^1], goal);
        for (var i = 1; i < corners.Count; i++)
            length += Vector3.Distance(corners[i - 1], corners[i]);
        while (corners.Count > 1 && Ground.DistanceSqr(corners[^1], goal) < StepAside * StepAside)
            corners.RemoveAt(corners.Count - 1);
        return length;
    }

    /// <summary>The step aside in the player's view that leads out of the line of fire of a soldier who looks ahead.</summary>
    private Vector3 GetSide(Vector3 ahead)
    {
        var side = (Play?.Camera?.ToGround(Vector2.UnitX) ?? new(ahead.Z, -ahead.X)).Y(0) * StepAside;
        return Vector3.Dot(ahead, side) > 0 ? -side : side;
    }
}
