namespace Kelmora.Terrain;

/// <summary>
/// Finds where a straight way crosses the lines between the centres of cells, as shares of the way, ending with 1. On skewed
/// columns and rows, these lines are those of whole columns, whole rows and whole sums of both.
/// </summary>
internal struct NavCrossings
{
    private Vector3 _next;
    private readonly Vector3 _step;

    public NavCrossings(Vector2 from, Vector2 to)
    {
        var way = to - from;
        (_next.X, _step.X) = Begin(from.X, way.X);
        (_next.Y, _step.Y) = Begin(from.Y, way.Y);
        (_next.Z, _step.Z) = Begin(from.X + from.Y, way.X + way.Y);
    }

    public float Next()
    {
        var next = MathF.Min(_next.X, MathF.Min(_next.Y, _next.Z));
        if (next >= 1)
            return 1;
        if (_next.X <= next)
            _next.X += _step.X;
        if (_next.Y <= next)
            _next.Y += _step.Y;
        if (_next.Z <= next)
            _next.Z += _step.Z;
        return next;
    }

    private static (float Next, float Step) Begin(float from, float way)
    {
        if (MathF.Abs(way) < 1e-6f)
            return (float.PositiveInfinity, 1);
        var line = way > 0 ? MathF.Floor(from) + 1 : MathF.Ceiling(from) - 1;
        return ((line - from) / way, 1 / MathF.Abs(way));
    }
}
