using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>A spline divided into even steps, for worker jobs.</summary>
public struct NativeSpline : IDisposable
{
    private const float Step = 2;
    private const int MostNodes = 10_000;

    public NativeArray<Node> Nodes;
    public NativeArray<float> CacheValues;
    public SplineBase.InterpolationModes InterpolationMode;

    public readonly bool IsCreated => Nodes.IsCreated;

    /// <summary>Follows the spline from its first entry to an end; the end itself is left out.</summary>
    public void Initialise(SplineBase spline)
    {
        Dispose();
        InterpolationMode = spline.InterpolationMode;
        CacheValues = new NativeArray<float>(spline.CacheValues);

        var nodes = new List<Node>();
        var entry = spline.EntryPoints.Length > 0 ? spline.EntryPoints[0] : 0;
        if (entry < spline.Nodes.Length && spline.Nodes[entry].NextNodes.Length > 0)
        {
            // The same branch is taken at every fork, so that the land comes out the same each time.
            var walker = new SplineBase.Walker(spline, entry, 0);
            for (; !walker.IsAtEnd && nodes.Count < MostNodes; walker.MoveForward(Step))
                nodes.Add(new Node(walker.GetPosition(), walker.GetForward()));
        }

        Nodes = new NativeArray<Node>(nodes.ToArray());
    }

    public void Dispose()
    {
        Nodes.Dispose();
        CacheValues.Dispose();
    }

    public readonly record struct Node(Vector3 Position, Vector3 Direction);
}
