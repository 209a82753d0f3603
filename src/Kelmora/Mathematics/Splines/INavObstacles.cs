namespace Kelmora.Mathematics;

/// <summary>A grid that counts the obstacles in each cell. Objects find it among the components above them.</summary>
public interface INavObstacles
{
    /// <summary>The distance between neighbouring cells, in world units.</summary>
    float CellScale { get; }

    /// <summary>Changes the number of obstacles in a cell; returns false outside the grid.</summary>
    bool MarkObstacle(PointH pnt, int delta);
}
