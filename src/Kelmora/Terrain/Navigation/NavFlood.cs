namespace Kelmora.Terrain;

/// <summary>
/// The ways from all cells to one goal. They are searched outward from the goal, only as far as they are asked for, and serve all walkers
/// to it.
/// </summary>
internal sealed class NavFlood
{
    private const byte Unknown = 0;
    private const byte Arrived = 7;

    // The steps in the arrays from a cell to its neighbours, for even and for odd rows.
    private readonly int[][] _steps;
    private readonly int _width;
    private readonly byte[] _ways;
    private readonly int[] _front;
    private float[] _room = [];
    private int _next;
    private int _end;

    public NavFlood(int width, int height)
    {
        _width = width;
        _ways = new byte[width * height];
        _front = new int[width * height];
        _steps = [[width, 1, -width, -width - 1, -1, width - 1], [width + 1, 1, -width + 1, -width, -1, width]];
    }

    public int Goal { get; private set; } = -1;
    public NavAgent Agent { get; private set; }
    public int Version { get; private set; }

    /// <summary>The number of the request that used this last.</summary>
    public long LastUse { get; set; }

    public void Start(int goal, NavAgent agent, float[] room, int version)
    {
        Goal = goal;
        Agent = agent;
        Version = version;
        _room = room;
        Array.Clear(_ways);
        _next = 0;
        _end = 1;
        _front[0] = goal;
        _ways[goal] = Arrived;
    }

    /// <summary>Whether there is a way from the cell.</summary>
    public bool Reaches(int cell)
    {
        while (_ways[cell] == Unknown && _next < _end)
            Spread();
        return _ways[cell] != Unknown;
    }

    /// <summary>All cells from which there is a way.</summary>
    public ReadOnlySpan<int> GetReached()
    {
        while (_next < _end)
            Spread();
        return _front.AsSpan(0, _end);
    }

    /// <summary>The next cell on the way, or -1 at the goal.</summary>
    public int GetNext(int cell) => _ways[cell] == Arrived ? -1 : cell + _steps[cell / _width & 1][_ways[cell] - 1];

    private void Spread()
    {
        var at = _front[_next++];
        var steps = _steps[at / _width & 1];
        for (var i = 0; i < steps.Length; i++)
        {
            // The outermost cells are blocked, so no step leads out of the land.
            var neighbour = at + steps[i];
            if (_ways[neighbour] != Unknown || _room[neighbour] < Agent.Radius)
                continue;
            _ways[neighbour] = (byte)(1 + (i + 3) % 6);
            _front[_end++] = neighbour;
        }
    }
}
