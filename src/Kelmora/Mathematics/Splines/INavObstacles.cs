namespace Kelmora.Mathematics;

/// <summary>Ground on which obstacles are counted cell by cell; the world has it above all that stands in it.</summary>
public interface INavObstacles
{
    /// <summary>World units per cell.</summary>
    float CellScale { get; }

    /// <summary>Adds to the obstacles of a cell; false outside the grid.</summary>
    bool MarkObstacle(PointH pnt, int delta);
}
