namespace Kelmora.Terrain;

/// <summary>Where units can walk, and how they get from one place to another.</summary>
[StandIn]
public sealed class NavSurface(HTerrainSystem terrain)
{
    /// <summary>More corners than this a path never has.</summary>
    public const int MostCorners = 256;

    public bool IsWalkable(Vector3 position, NavAgent agent)
    {
        var cell = terrain.WorldToCell(position);
        return terrain.NavMap.IsInBounds(cell) && !terrain.NavMap[terrain.NavMap.ToIndex(cell)].IsObstacle;
    }

    /// <summary>The nearest place to stand within the range.</summary>
    public bool Sample(Vector3 position, float range, NavAgent agent, out Vector3 nearest)
    {
        nearest = OnGround(position);
        return IsWalkable(position, agent);
    }

    /// <summary>Where a walker comes to that heads straight for a point: as far as it goes, sliding along borders.</summary>
    public Vector3 Move(Vector3 from, Vector3 to, NavAgent agent) => OnGround(IsWalkable(to, agent) ? to : from);

    /// <summary>The corners of the way, with start and goal; none when there is no way.</summary>
    public bool FindPath(Vector3 from, Vector3 to, NavAgent agent, List<Vector3> corners)
    {
        corners.Clear();
        if (!IsWalkable(from, agent) || !IsWalkable(to, agent))
            return false;
        corners.Add(OnGround(from));
        corners.Add(OnGround(to));
        return true;
    }

    /// <summary>Where a straight way meets a border; false when it meets none.</summary>
    public bool Raycast(Vector3 from, Vector3 to, NavAgent agent, out Vector3 border, out Vector3 normal)
    {
        (border, normal) = (OnGround(to), default);
        return false;
    }

    public Vector3 OnGround(Vector3 position) => position with { Y = terrain.GetHeightAt(position) };
}
