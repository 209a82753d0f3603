/*
 * Marks the grid cells under the spline as obstacles on the first frame. MarkObstacles follows the
 * first link of each node from node 0 and hands each stretch, in units of cells, to MarkCells.
 */
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class SplinePlacer
{
    private const int MostLinks = 100;
    private const int MostCells = 100;

    // How much of a grid cell stays passable at the ends of a chain.
    private const float EndMargin = 0.25f;

    protected override void OnFirstFrame()
    {
        if (WriteToNavGrid && GetAbove<INavObstacles>() is { } obstacles)
            MarkObstacles(obstacles);
    }

    /// <summary>Blocks the cells under the chain that starts at node 0.</summary>
    private void MarkObstacles(INavObstacles obstacles)
    {
        var scale = obstacles.CellScale;
        // The limit on links ends the walk when the chain is a ring.
        for (int link = 0, from = 0; link < MostLinks && from < Nodes.Length && Nodes[from].NextNodes.Length > 0; link++)
        {
            var to = Nodes[from].NextNodes[0];
            var a = TransformPoint(Nodes[from].Position).XZ() / scale;
            var b = TransformPoint(Nodes[to].Position).XZ() / scale;
            // With a scale of 1 and a distance of 5 the margin is 0.05, an inset of 0.25. Only the
            // first and last links are shortened.
            float distance = Vector2.Distance(a, b), margin = distance > 0 ? Math.Clamp(EndMargin * scale / distance, 0, 1) : 1;
            var inset = (b - a) * margin;
            if (link == 0)
                a += inset;
            if (Nodes[to].NextNodes.Length == 0)
                b -= inset;
            MarkCells(obstacles, a, b - a);
            from = to;
        }
    }

    private static void MarkCells(INavObstacles obstacles, Vector2 origin, Vector2 direction)
    {
        var ray = new HexDirections.HexRayIterator(origin, direction);
        for (var i = 0; i < MostCells; i++)
        {
            // Marked before any step, so even a link without length blocks one cell.
            obstacles.MarkObstacle(ray.Current, 1);
            if (direction == default)
                return;
            ray.Next();
            if (ray.LastDistance > 1)
                return;
        }
    }
}
