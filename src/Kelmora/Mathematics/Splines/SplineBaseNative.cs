namespace Kelmora.Mathematics;

/// <summary>
/// A spline sampled into plain arrays, so that worker jobs can walk along it. It is built and freed on the main thread.
/// Later edits of the spline don't change it.
/// </summary>
public partial struct SplineBaseNative : IDisposable
{
    private const float SampleStep = 2;

    /// <summary>The sampled points in spline space, segment by segment.</summary>
    public NativeArray<Point> Points;

    /// <summary>The links of the spline, in the same order.</summary>
    public NativeArray<Segment> Segments;

    /// <summary>The segments that leave each entry point of the spline.</summary>
    public NativeArray<IndexRange> EntryPoints;

    public SplineBase.InterpolationModes InterpolationMode;

    public readonly bool IsCreated => Points.IsCreated;

    public void Initialise(SplineBase spline)
    {
        Dispose();
        InterpolationMode = spline.InterpolationMode;

        using var points = new NativeList<Point>(32);
        using var segments = new NativeList<Segment>(32);
        var leaving = new IndexRange[spline.Nodes.Length];
        for (var id = 0; id < spline.Nodes.Length; id++)
        {
            var first = segments.Length;
            for (var i = 0; i < spline.Nodes[id].NextNodes.Length; i++)
                segments.Add(Sample(spline, id, i, points));
            leaving[id] = new IndexRange(first, segments.Length - first);
        }

        foreach (ref var segment in segments)
            segment.NextSegments = leaving[segment.ToNodeId];

        Points = new NativeArray<Point>(points.AsSpan());
        Segments = new NativeArray<Segment>(segments.AsSpan());
        EntryPoints = new NativeArray<IndexRange>(spline.EntryPoints.Length);
        for (var i = 0; i < EntryPoints.Length; i++)
            EntryPoints[i] = leaving[spline.EntryPoints[i]];
    }

    public void Dispose()
    {
        Points.Dispose();
        Segments.Dispose();
        EntryPoints.Dispose();
    }

    private static Segment Sample(SplineBase spline, int id, int link, NativeList<Point> points)
    {
        var walker = new SplineBase.Walker(spline, id, (uint)link);
        var first = points.Length;
        float step = 0, length = 0;
        do
        {
            points.Add(new Point(walker.GetPosition(), walker.GetForward(), step));
            length += step;
            step = walker.MoveForwardNoNext(SampleStep);
        }
        while (step != 0);

        return new Segment
        {
            FromNodeId = id,
            ToNodeId = walker.NextId,
            Points = new IndexRange(first, points.Length - first),
            Distance = length,
        };
    }
}
