using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

// For developers who look for the reason why a viewer can't see something: marks everything that hides land from him.
public partial class LOSManager
{
    // Marks are drawn at this share of their height, low enough to be seen from above beside the land.
    private const float MarkerRise = 1 / 3f;

    /// <summary>Drawn at everything that hides land from a viewer; usually null.</summary>
    public Mesh? DebugMesh;
    public Material? DebugMaterial;

    private readonly List<Vector3> _obstructions = [];

    /// <summary>Appends the tops of everything that hides land from a viewer.</summary>
    public void GetObstructions(List<Vector3> tops)
    {
        if (LOSSystem is not { } system)
            return;
        system.CompleteUpdate();
        foreach (var context in system.Contexts)
            foreach (var (_, run) in context.GridAgentsComplexOcclusionRange)
                foreach (var point in context.OcclusionPoints.AsSpan().Slice(run.Offset, run.Length))
                {
                    var cell = point.GetPoint();
                    var place = (Vector2)(system.CellToWorldG(cell) + system.WorldOffsetG + system.ObstructionOffsetG) / LOSSystem.Granularity;
                    tops.Add(new(place.X, system.GetObstructionHeightAt(cell.X, cell.Y), place.Y));
                }
    }

    private void DrawMarkers()
    {
        if (DebugMesh is null || DebugMaterial is null)
            return;
        _obstructions.Clear();
        GetObstructions(_obstructions);
        foreach (var top in _obstructions)
            Draw.Mesh(DebugMesh, 0, DebugMaterial, Matrix.Moved(top with { Y = top.Y * MarkerRise }));
    }
}
