using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>
/// How much room there is at each place, in metres: one value a cell, and straight lines between the centres of
/// cells, on the same triangles that the ground is drawn with.
/// </summary>
internal sealed class NavClearance
{
    /// <summary>The room at places outside the land.</summary>
    public const float Outside = -10;

    // Where half of the ground is blocked, there is just room for one walker.
    private const float HalfBlocked = 0.4f;
    private const float LeastFree = 0.6f;
    private const float MostBlocked = 0.2f;

    // A blocked cell that stands alone, or in a thin line, is a post of this radius.
    private const float PostRadius = 0.6f;
    private const int FewNeighbours = 3;

    // The cell and its neighbours count in full, the twelve around them half.
    private const float CellsAround = 13;

    // An obstacle this far away, in metres, no longer takes any room.
    private const float Farthest = 3.6f;
    private const float ObstacleOverlap = 0.2f;

    private readonly HTerrainSystem _terrain;
    private readonly float _scale;
    private readonly float _rowHeight;
    private HTerrainSystem.NavData _map;
    private float[] _ground = [];
    private int _mapVersion = -1;
    private Room _people = new();
    private Room _horde = new();
    private Room _wary = new();
    private Vector3[] _dangers = [];

    public NavClearance(HTerrainSystem terrain)
    {
        _terrain = terrain;
        _scale = terrain.Scale.ToFloat();
        _rowHeight = _scale * HTerrainSystem.TriAspect;
        Width = terrain.Width;
        Height = terrain.Height;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The distance between neighbouring cells, in metres.</summary>
    public float CellSize => _scale;

    public float[] Of(NavAgent agent) => GetRoom(agent).Values;

    /// <summary>Grows when anything has changed for the agent.</summary>
    public int GetVersion(NavAgent agent) => GetRoom(agent).Version;

    /// <summary>Takes in everything that has changed since the last call.</summary>
    public void Refresh()
    {
        NavObstacle.Settle();
        if (_mapVersion != _map.Version || _ground.Length == 0)
        {
            _map = _terrain.NavMap;
            MeasureGround();
            _mapVersion = _map.Version;
            _people.Obstacles = -1;
            _horde.Obstacles = -1;
        }
        Refresh(ref _people, NavObstacle.PeopleVersion, isHorde: false);
        Refresh(ref _horde, NavObstacle.HordeVersion, isHorde: true);
        if (_wary.Obstacles == _people.Version)
            return;
        _wary.Obstacles = _people.Version;
        _wary.Version++;
        _people.Values.CopyTo(_wary.Values.AsSpan());
        foreach (var danger in _dangers)
            Subtract(danger, _wary.Values);
    }

    /// <inheritdoc cref="NavSurface.SetDangers"/>
    public void SetDangers(ReadOnlySpan<Vector3> dangers)
    {
        if (dangers.SequenceEqual(_dangers))
            return;
        _dangers = dangers.ToArray();
        _wary.Obstacles = -1;
    }

    public Vector2 GetCentre(int cell)
    {
        var row = cell / Width;
        return new((cell - row * Width + (row & 1) * 0.5f) * _scale, row * _rowHeight);
    }

    /// <summary>The columns and rows of all cells within a range.</summary>
    public (int Left, int Right, int First, int Last) GetRange(Vector2 place, float range) => (
        Math.Clamp((int)((place.X - range) / _scale) - 1, 0, Width - 1),
        Math.Clamp((int)((place.X + range) / _scale) + 1, 0, Width - 1),
        Math.Clamp((int)((place.Y - range) / _rowHeight), 0, Height - 1),
        Math.Clamp((int)((place.Y + range) / _rowHeight) + 1, 0, Height - 1));

    /// <summary>Converts a place into columns that lean with the rows, so that all centres sit on whole numbers.</summary>
    public Vector2 ToSkewed(Vector2 place)
    {
        var row = place.Y / _rowHeight;
        return new(place.X / _scale - row * 0.5f, row);
    }

    /// <summary>Finds the triangle of cells around a place; false outside the land.</summary>
    public bool Find(Vector2 place, out NavTriangle triangle)
    {
        var skew = ToSkewed(place);
        float u = skew.X, v = skew.Y;
        var row = (int)MathF.Floor(v);
        var skewed = (int)MathF.Floor(u);
        var column = skewed + (row >> 1);
        triangle = default;
        if ((uint)column >= (uint)(Width - 1) || (uint)row >= (uint)(Height - 1))
            return false;
        u -= skewed;
        v -= row;
        var corner = column + row * Width;
        var above = corner + Width + (row & 1);
        triangle = u + v < 1 ? new(corner, corner + 1, above, u, v, 1) : new(above + 1, above, corner + 1, 1 - u, 1 - v, -1);
        return true;
    }

    public float Get(float[] room, Vector2 place) => Find(place, out var triangle) ? triangle.Blend(room) : Outside;

    /// <param name="slope">The direction in which there is more room, and how much more in a metre.</param>
    public float Get(float[] room, Vector2 place, out Vector2 slope)
    {
        slope = default;
        if (!Find(place, out var triangle))
            return Outside;
        var (u, v) = triangle.GetSlopes(room);
        slope = new(u / _scale, (v - 0.5f * u) / _rowHeight);
        return triangle.Blend(room);
    }

    private void Refresh(ref Room room, int obstacles, bool isHorde)
    {
        if (room.Obstacles == obstacles)
            return;
        room.Obstacles = obstacles;
        room.Version++;
        _ground.CopyTo(room.Values.AsSpan());
        foreach (var obstacle in NavObstacle.Live)
            if (!isHorde || obstacle.StopsZombies)
                Subtract(obstacle.Place, room.Values);
    }

    private void MeasureGround()
    {
        // One value more than there are cells, because the triangles at the eastern edge read past the last one.
        if (_ground.Length == 0)
        {
            _ground = new float[Width * Height + 1];
            _people.Values = new float[_ground.Length];
            _horde.Values = new float[_ground.Length];
            _wary.Values = new float[_ground.Length];
        }
        var isBlocked = new bool[Width * Height];
        for (var row = 0; row < Height; row++)
            for (var column = 0; column < Width; column++)
            {
                var index = column + row * Width;
                isBlocked[index] = row == 0 || column == 0 || row == Height - 1 || column == Width - 1
                    || _map.IsCreated && _map.Cells[index].IsObstacle;
            }
        for (var index = 0; index < isBlocked.Length; index++)
            _ground[index] = Measure(isBlocked, index);
        _ground[^1] = Outside;
    }

    private float Measure(bool[] isBlocked, int index)
    {
        int column = index % Width, row = index / Width;
        if (row == 0 || column == 0 || row == Height - 1 || column == Width - 1)
            return HalfBlocked - 3 * _scale * 0.5f;

        var near = 0;
        var far = 0;
        var at = new PointH(column, row);
        for (var i = 0; i < PointH.Directions.Length; i++)
        {
            var way = PointH.Directions.Points[i];
            var neighbour = at + way;
            near += IsBlocked(neighbour);
            far += IsBlocked(neighbour + way) + IsBlocked(neighbour + PointH.Directions.Points[(i + 1) % PointH.Directions.Length]);
        }

        var isFree = !isBlocked[index];
        var share = ((isFree ? 0 : 1) + near + far * 0.5f) / CellsAround;
        var room = HalfBlocked + 3 * _scale * (0.5f - share);
        if (!isFree)
            return near < FewNeighbours ? -PostRadius : MathF.Min(room, MostBlocked);
        room = MathF.Max(room, LeastFree);
        return PointH.Directions.Length - near < FewNeighbours ? MathF.Max(room, _scale - PostRadius) : room;

        int IsBlocked(PointH cell) =>
            (uint)cell.PackedX >= (uint)Width || (uint)cell.PackedY >= (uint)Height || isBlocked[cell.PackedX + cell.PackedY * Width] ? 1 : 0;
    }

    private void Subtract(in NavObstacle.Footprint footprint, float[] room)
    {
        var (left, right, first, last) = GetRange(footprint.Centre, footprint.Reach + Farthest);
        for (var row = first; row <= last; row++)
            for (var index = left + row * Width; index <= right + row * Width; index++)
                room[index] = MathF.Min(room[index], footprint.GetDistance(GetCentre(index)) - ObstacleOverlap);
    }

    private void Subtract(Vector3 danger, float[] room)
    {
        var (left, right, first, last) = GetRange(danger.XZ(), danger.Y + Farthest);
        for (var row = first; row <= last; row++)
            for (var index = left + row * Width; index <= right + row * Width; index++)
                room[index] = MathF.Min(room[index], Vector2.Distance(GetCentre(index), danger.XZ()) - danger.Y);
    }

    private ref readonly Room GetRoom(NavAgent agent) => ref agent.IgnoresObstacles ? ref _horde : ref agent.IsWary ? ref _wary : ref _people;

    /// <summary>The room between obstacles, for one kind of walker.</summary>
    private struct Room()
    {
        public float[] Values = [];
        public int Version;

        /// <summary>The version of the obstacles for which the room was computed.</summary>
        public int Obstacles = -1;
    }
}
