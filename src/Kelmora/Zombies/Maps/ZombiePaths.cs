using Kelmora.Terrain;

namespace Kelmora.Zombies;

/// <summary>
/// Where zombies can walk, and how many searches for a way a step allows. A zombie that gets no search keeps its old way;
/// the next step goes on where the budget ended. Without a surface everything is open ground.
/// </summary>
public sealed class ZombiePaths(World? world, NavAgent agent)
{
    /// <summary>How many ways may be searched in a step.</summary>
    public const int Budget = 64;

    /// <summary>How many of the searches are kept for each behaviour that asked in the last step.</summary>
    private const int Share = Budget / 4;

    private const int Nobody = -1;

    private readonly Turn[] _turns = new Turn[ZSystem.BehaviourCount];
    private int _used;

    private NavSurface? Surface => world?.Navigation;

    public void BeginStep()
    {
        _used = 0;
        foreach (ref var turn in _turns.AsSpan())
            turn = new Turn { From = Math.Max(turn.Refused, 0), Refused = Nobody, Expected = Math.Min(turn.Asked, Share) };
    }

    /// <summary>Whether a zombie may search for a way now. A behaviour asks for its zombies in index order.</summary>
    public bool TryTake(int behaviourId, int index)
    {
        ref var turn = ref _turns[behaviourId];
        turn.Asked++;
        if (index < turn.From)
            return false;
        var limit = Budget;
        for (var later = behaviourId + 1; later < _turns.Length; later++)
            limit -= _turns[later].Expected;
        if (_used < limit)
        {
            _used++;
            return true;
        }
        if (turn.Refused == Nobody)
            turn.Refused = index;
        return false;
    }

    public bool IsWalkable(Vector3 position) => Surface is not { } surface || surface.IsWalkable(position, agent);

    /// <summary>Finds the nearest place to stand on, within ten metres.</summary>
    public bool TryFindGround(Vector3 position, out Vector3 ground)
    {
        ground = position;
        return Surface is not { } surface || surface.Sample(position, ZSystem.GroundSearch, agent, out ground);
    }

    /// <summary>The point that can be reached on the ground by going straight toward a position.</summary>
    public Vector3 Move(Vector3 from, Vector3 to) =>
        Surface is { } surface ? surface.Move(from, to, agent) : to with { Y = from.Y };

    /// <summary>Finds the corners of a way, including the start and the goal. False when there is no way.</summary>
    public bool FindPath(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        if (Surface is { } surface)
            return surface.FindPath(from, to, agent, corners);
        corners.Clear();
        corners.Add(from);
        corners.Add(to);
        return true;
    }

    /// <summary>One behaviour's part of the search budget.</summary>
    private struct Turn
    {
        /// <summary>The first zombie that may search now; those before it had their turn in the last step.</summary>
        public int From;

        public int Refused;
        public int Asked;
        public int Expected;
    }
}
