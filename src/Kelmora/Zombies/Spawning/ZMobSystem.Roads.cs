/*
 * Turns a walkable way between two places into lures that OnUpdate paints into the influence maps.
 * CreateLurePath finds the way, takes a slot and measures the pulls, which PaintLurePaths then
 * adds at the intensity it is given. A road's id is its index in _lurePaths, so a release empties
 * the slot and moves no other road.
 */
using System.Runtime.InteropServices;
using Kelmora.Foundation;

namespace Kelmora.Zombies;

// Roads of lures. A road does not change, so its effect on each cell is computed once.
public partial class ZMobSystem
{
    private readonly List<LurePath?> _lurePaths = [];
    private readonly List<Vector3> _pathCache = [];

    private sealed class LurePath(int pointCount)
    {
        public readonly Vector2[] Points = new Vector2[pointCount];
        public readonly List<ZombieInfluenceMaps.Pull> Pulls = [];
    }

    /// <summary>Creates a road of lures and returns its id; -1 when there is no way.</summary>
    public int CreateLurePath(Vector3 from, Vector3 to)
    {
        if (ZombieSystem is not { } zombies || Map is null)
            return None;
        if (zombies.Paths.TryFindGround(from, out var ground))
            from = ground;
        if (zombies.Paths.TryFindGround(to, out ground))
            to = ground;
        if (!zombies.Paths.FindPath(from, to, _pathCache))
            return None;
        // Taken only once a way is found, so a failed search uses up no slot.
        var id = AllocateLurePath(_pathCache.Count);
        var path = _lurePaths[id]!;
        for (var i = 0; i < path.Points.Length; i++)
            path.Points[i] = _pathCache[i].XZ();
        Map.InfluenceMaps.MeasureLurePath(path.Points, PathWidth, path.Pulls);
        return id;
    }

    public int AllocateLurePath(int pointCount)
    {
        // A freed slot is used again: with roads 0 and 1 held and 0 released, the next id is 0,
        // not 2.
        var id = _lurePaths.IndexOf(null);
        if (id < 0)
        {
            id = _lurePaths.Count;
            _lurePaths.Add(null);
        }
        _lurePaths[id] = new LurePath(pointCount);
        return id;
    }

    public void ReleaseLurePath(int pathId) => _lurePaths[pathId] = null;

    private void PaintLurePaths(float intensity)
    {
        foreach (var path in _lurePaths)
            if (path is not null)
                Map?.InfluenceMaps.AppendLurePath(CollectionsMarshal.AsSpan(path.Pulls), intensity);
    }
}
